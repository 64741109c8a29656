#:property PublishAot=false
// Unpacks an archive for players as their systems do, with who may start what.
System.IO.Compression.ZipFile.ExtractToDirectory(args[0], args[1]);
