namespace Snoutkin.Client;

/// <summary>The bottle of energy on the main screen: a video fills it.</summary>
public sealed class TiliBottleEntranceData : ActivityData
{
    public override bool IsNotice => false;
    public override void HandleEntranceClick() => SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.TiliBottle);
}
