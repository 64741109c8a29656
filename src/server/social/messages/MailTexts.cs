using Google.Protobuf.Reflection;

namespace Snoutkin.Server;

/// <summary>The words of letters and notices. Clients read the column of their language alone.</summary>
internal static class MailTexts
{
    /// <summary>What nobody has translated yet is said in English.</summary>
    public static void FillIn(Tables tables)
    {
        if (!tables.Has("SnoutkinLanguage"))
            return;
        foreach (SnoutkinLanguageConfig row in tables.Get<SnoutkinLanguageConfigAry>("SnoutkinLanguage").Ary)
            foreach (FieldDescriptor column in SnoutkinLanguageConfig.Descriptor.Fields.InDeclarationOrder())
                if (column.Accessor.GetValue(row) is "")
                    column.Accessor.SetValue(row, column.Name == nameof(row.ChineseSimplified) && row.Chinese != "" ? row.Chinese : row.English);
    }
}
