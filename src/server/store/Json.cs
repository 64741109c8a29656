using Newtonsoft.Json;

namespace Snoutkin.Server;

internal static class Json
{
    /// <summary>A list that a record begins with is replaced by the kept one, not lengthened by it.</summary>
    public static readonly JsonSerializerSettings Records = new()
    {
        ObjectCreationHandling = ObjectCreationHandling.Replace,
        DateParseHandling = DateParseHandling.None,
    };
}
