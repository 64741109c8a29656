using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

public enum ExtraChatType { None = 0, UnionDonation = 1, DungeonHelp = 2 }

/// <summary>What a feature hangs on a message.</summary>
public class ExtraInfo(ExtraChatType type = ExtraChatType.None)
{
    public ExtraChatType Type { get; } = type;
    public string Msg { get; protected set; } = "";
    public virtual bool NeedIgnore => false;
}

/// <summary>Reads what features hang on messages. A kind that nobody has registered shows as plain text.</summary>
public sealed class AdditionalChatMgr
{
    public static AdditionalChatMgr Instance { get; } = new();

    public Dictionary<ExtraChatType, Func<JToken, ExtraInfo>> Kinds { get; } = [];

    public ExtraInfo? CreateExtraInfo(JToken? append) =>
        append != null && Kinds.TryGetValue((ExtraChatType)JsonUtils.GetInt(append, "ExtraChatType"), out var create) ? create(append) : null;
}
