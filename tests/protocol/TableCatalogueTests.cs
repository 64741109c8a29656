/*
 * Checks the catalogue of table files in ConfigKeys by reflection. Files collects the literal file
 * names, leaving out the record, and both tests measure the dictionaries and the preload list
 * against it. Read takes the reader from whichever dictionary knows the file, so both kinds of
 * message pass the same checks.
 */
using System.Collections;

namespace Snoutkin.Protocol.Tests;

public class TableCatalogueTests
{
    private static string[] Files =>
        [.. typeof(ConfigKeys).GetFields().Where(f => f.IsLiteral).Select(f => (string)f.GetRawConstantValue()!).Where(f => f != ConfigKeys.ConfigRecordJson)];

    [Fact]
    public void EveryTableIsAListOfRowsOfItsName()
    {
        // Read throws for a file in neither dictionary, so with equal sums no file can be in both
        // and no entry can lack a constant.
        Assert.Equal(Files.Distinct().Count(), ConfigKeys.s_keyTypeDict.Count + ConfigKeys.s_keyParserDict.Count);
        Assert.All(Files, file =>
        {
            string table = file switch
            {
                "SnoutkinBetMultipleBlastNew.bytes" => "SnoutkinBetMultipleBlastConfigAry",
                "SnoutkinBetMultipleSvip.bytes" => "SnoutkinBetMultipleConfigAry",
                _ => Path.GetFileNameWithoutExtension(file) + "ConfigAry",
            };
            // 0x0A is field 1 with a length (1 * 8 + 2), and 0x00 says that the row has no bytes.
            object read = Read(file, [0x0A, 0x00]);                      // a table of one empty row
            Assert.Equal(table, read.GetType().Name);
            var rows = read.GetType().GetProperties().Single(p => p.Name.Equals("ary", StringComparison.OrdinalIgnoreCase));
            Assert.Single((IEnumerable)rows.GetValue(read)!);
        });
    }

    [Fact]
    public void WhatIsLoadedFirstIsKnown()
    {
        Assert.Equal(["RemoteBundle.bytes", "I18NVersionLocal.bytes"], ConfigKeys.s_preLoadConfigList.Take(2));
        Assert.All(ConfigKeys.s_preLoadConfigList, file => Assert.Contains(file, Files));
    }

    private static object Read(string file, byte[] bytes) =>
        ConfigKeys.s_keyTypeDict.TryGetValue(file, out var type)
            ? ProtocolHelper.Deserialize(type, bytes)!
            : ConfigKeys.s_keyParserDict[file].ParseFrom(bytes);
}
