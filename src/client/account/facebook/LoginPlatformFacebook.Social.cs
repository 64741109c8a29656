/*
 * Passes sharing, requests and pictures on to the current Facebook client. The share and request
 * methods hand over their arguments and callback directly. CleanRequestData and GetHeadImg first
 * filter ids through IsPlainId, and GetHeadImg keeps its callback in a static field.
 */
namespace Snoutkin.Client;

// What the social features ask of Facebook.
public sealed partial class LoginPlatformFacebook
{
    private static Action<Texture>? headCallback;

    public static void ShareLink(string feedUrl, string contentTitle, string contentDescription, string picPath, Action<FacebookResult> callback) =>
        Client.ShareLink(feedUrl, contentTitle, contentDescription, picPath, callback);

    public static void FeedShare(string toId, string feedUrl, string linkName, string linkCaption, string linkDescription, string picPath,
        Action<FacebookResult> callback) =>
        Client.FeedShare(toId, feedUrl, linkName, linkCaption, linkDescription, picPath, callback);

    /// <summary>
    /// Recipients are null here, which makes the client let the player choose among the filters.
    /// </summary>
    public static void InviteRequest(string message, string[] filters, string title, Action<FacebookResult> callback) =>
        Client.AppRequest(message, null, filters, "", title, callback);

    public static void AppRequest(string message, string[] recipients, string data, string title, Action<FacebookResult> callback) =>
        Client.AppRequest(message, recipients, null, data, title, callback);

    /// <param name="requestIds">Numbers with commas between them.</param>
    public static void CleanRequestData(string requestIds)
    {
        // Empty or odd pieces are skipped: "12,,a-b" deletes request 12 alone.
        foreach (string id in requestIds.Split(',').Where(IsPlainId))
            Client.DeleteRequest(id);
    }

    /// <summary>One picture at a time: an answer goes to whoever asked last.</summary>
    public static void GetHeadImg(string userID, Action<Texture> callback)
    {
        // An id that is empty or has other characters ends here, and the callback hears nothing.
        if (!IsPlainId(userID))
            return;
        headCallback = callback;
        // The lambda reads headCallback when the answer comes, not when the question was put. An
        // error is only logged, so callers must not wait for a call.
        Client.GetPicture(userID, static (picture, error) =>
        {
            if (picture == null)
                Debug.Log(StringUtils.Format("[{0}] {1}", "FacebookDelegate", "Get user head error. " + error));
            else
                headCallback?.Invoke(picture);
        });
    }

    /// <summary>The id becomes part of an address.</summary>
    private static bool IsPlainId(string id) => id.Length > 0 && id.All(static c => char.IsAsciiLetterOrDigit(c) || c == '_');
}
