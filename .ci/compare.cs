#:project ../src/engine/Engine.csproj
#:property PublishAot=false
// Says whether two pictures show the same. What moves, comes and goes may differ: of the small squares, up to one in 25: an icon or two. All letters together are one in 17.
using Snoutkin.Engine;

const int Square = 8;
const int Visible = 32;

var pictures = args.Select(static file => PictureFile.Read(File.ReadAllBytes(file)) ?? throw new InvalidDataException(file)).ToArray();
var (one, other) = (pictures[0], pictures[1]);
if ((one.Width, one.Height) != (other.Width, other.Height))
{
    Console.WriteLine("the pictures have two sizes");
    return 1;
}
int all = 0, different = 0;
for (int y = 0; y + Square <= one.Height; y += Square)
    for (int x = 0; x + Square <= one.Width; x += Square)
    {
        all++;
        if (Enumerable.Range(0, 3).Any(color => Math.Abs(Mean(one, x, y, color) - Mean(other, x, y, color)) > Visible))
            different++;
    }
Console.WriteLine($"{100.0 * different / all:0.0} % of the picture differ");
return different * 25 > all ? 1 : 0;

static int Mean(Pixels picture, int left, int top, int color)
{
    int sum = 0;
    for (int y = top; y < top + Square; y++)
        for (int x = left; x < left + Square; x++)
            sum += picture.Bytes[(y * picture.Width + x) * 4 + color];
    return sum / (Square * Square);
}
