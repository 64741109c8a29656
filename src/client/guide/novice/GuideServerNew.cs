namespace Snoutkin.Client;

/// <summary>Answers what the novice guide makes the player do, so that all of it can be played without the server.</summary>
public sealed class GuideServerNew : ObjectSingleton<GuideServerNew>
{
    private readonly string[] urls =
        ["zhuanpan/play", "userorbelle/buy", "userorbelle/repair", "userweapon/attack", "userorbelle/get", "userweapon/steal", "userorbelle/next"];

    public bool IsGuideRequest(string gameUrl) => Global.IsNoviceGuide() && urls.Contains(gameUrl);

    /// <summary>A request that outlives the guide gets no answer.</summary>
    public void Respond(string gameUrl, WebForm form, HTTPOperation operation)
    {
        if (!Global.IsNoviceGuide())
            return;
        var reply = NoviceGuideMgr.Instance.GetRespondResultByUrl(gameUrl, form);
        if (Debug.enabled)
            Debug.Log($"----> url:{gameUrl} :result:{reply}");
        operation.SetParsedJsonResult(reply["_d"]);
    }
}
