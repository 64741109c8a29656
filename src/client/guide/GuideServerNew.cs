namespace Snoutkin.Client;

/// <summary>Answers the novice guide's own requests.</summary>
public sealed class GuideServerNew : ObjectSingleton<GuideServerNew>
{
    public bool IsGuideRequest(string gameUrl) => false;
    public void Respond(string gameUrl, WebForm form, HTTPOperation operation) { }
}
