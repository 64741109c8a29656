/*
 * Holds what is asked of a share and how it ended. A ShareParam travels unchanged from the caller
 * through the handler to the manager, which finds the callback in it and passes it a
 * FriendShareResult. RawResultData reads the platform's json into plain fields.
 */
namespace Snoutkin.Client;

/// <summary>A wish to share something, and who wants to know how it went.</summary>
public sealed class ShareParam(ShareType type, ShareOpenType openType, ShareWay shareWay, ShareCallback? shareResultCallback = null,
    object? extraData = null, ShareChannelParamProcessor? channelParamProcessor = null)
{
    private const int FirstShareId = 32;

    public ShareType Type { get; } = type;
    public ShareOpenType OpenType { get; } = openType;
    public ShareWay ShareWay { get; } = shareWay;
    public ShareCallback? ShareResultCallback { get; } = shareResultCallback;

    /// <summary>The moment's own data.</summary>
    public object? ExtraData { get; } = extraData;
    public ShareChannelParamProcessor? ChannelParamProcessor { get; } = channelParamProcessor;

    /// <summary>
    /// None and numbers above Steal have no picture name or id of their own and get the fallbacks
    /// below; a type added after Steal needs this bound moved.
    /// </summary>
    private bool IsNamed => Type is > ShareType.None and <= ShareType.Steal;

    public string GetOrignPicName() => (IsNamed ? Type : ShareType.Common).ToString();

    /// <summary>
    /// Invite (1) gives 32 - 1 + 1 = 32 and Steal (17) gives 48; a type outside the range gets 32
    /// as well.
    /// </summary>
    public int GetShareId() => IsNamed ? FirstShareId - 1 + (int)Type : FirstShareId;
}

/// <summary>How a share, an invitation or a quiet request has ended.</summary>
public sealed class FriendShareResult(bool isSuccess, bool isCancel, IReadOnlyList<string>? to, string error)
{
    public static FriendShareResult Failed => new(false, false, null, "");

    /// <summary>
    /// Success wins if both flags are set, and neither flag means Fail.
    /// </summary>
    public ShareResultFlag Flag { get; } = isSuccess ? ShareResultFlag.Succ : isCancel ? ShareResultFlag.Cancel : ShareResultFlag.Fail;

    /// <summary>The platform's ids of those who got it.</summary>
    public IReadOnlyList<string>? To { get; } = to;
    public string Error { get; } = error;
    public bool IsSucc => Flag == ShareResultFlag.Succ;
    public int SendCount => To?.Count ?? 0;
}

/// <summary>The platform's own words about a share.</summary>
public sealed class RawResultData
{
    public RawResultData(string? raw)
    {
        // Null or empty text is not parsed; the fields are then read from a null json.
        var json = string.IsNullOrEmpty(raw) ? null : JsonUtils.Parse(raw);
        (to, request, callId) = (JsonUtils.GetString(json, "to"), JsonUtils.GetString(json, "request"), JsonUtils.GetString(json, "callback_id"));
        (posted, didComplete) = (JsonUtils.GetBool(json, "posted"), JsonUtils.GetInt(json, "didComplete") == 1);
    }

    public string to { get; }
    public string request { get; }
    public string callId { get; }
    public bool posted { get; }
    public bool didComplete { get; }

    public bool HaveTo() => to.Length > 0;
}
