/*
 * Reads an XML file into an object of the caller's type and logs a failure instead of throwing it.
 */
using System.Xml;
using System.Xml.Serialization;

namespace Snoutkin.Client;

public static class XmlUtils
{
    // A file must not be able to pull in others.
    private static readonly XmlReaderSettings Plain = new() { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null };

    public static void LoadXml<T>(string path, ref T? outputObj)
    {
        try
        {
            using var reader = XmlReader.Create(path, Plain);
            // The caller's value is replaced only by a loaded object, so a default set beforehand
            // survives a failure.
            if (new XmlSerializer(typeof(T)).Deserialize(reader) is T loaded)
                outputObj = loaded;
        }
        catch (Exception e)
        {
            Debug.LogError("LoadXml exception:" + e.Message);
        }
    }
}
