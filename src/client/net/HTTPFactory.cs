namespace Snoutkin.Client;

/// <summary>Decides which way a request takes.</summary>
public static class HTTPFactory
{
    public static HTTPOperation CreateOperation(string gameUrl, WebForm? wwwForm, float timeout, bool processErrorCodeByDefault, Pb.CMD cmd = default)
    {
        if (Global.IsNoviceGuide() && GuideServerNew.Instance.IsGuideRequest(gameUrl))
            return new HTTPGuideOperation(gameUrl, NetworkUtils.AddDefaultFields(wwwForm), timeout, processErrorCodeByDefault);
        if (HTTP.whiteStringList.Contains(gameUrl))
            return CreateWebSocketOperation(gameUrl, wwwForm, timeout);
        return new HTTPOperation(gameUrl, NetworkUtils.AddDefaultFields(wwwForm), timeout, processErrorCodeByDefault, cmd);
    }

    /// <summary>Never speaks of result codes to the player, whatever the feature wants.</summary>
    public static WebSocketOperation CreateWebSocketOperation(string gameUrl, object? param, float timeout) => new(gameUrl, param, timeout);
}
