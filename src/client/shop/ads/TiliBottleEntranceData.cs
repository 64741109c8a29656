namespace Snoutkin.Client;

/// <summary>The bottle of energy on the main screen: a video fills it.</summary>
public sealed class TiliBottleEntranceData : ActivityData
{
    public override bool IsNotice => false;

    /// <summary>A used-up bottle does not come back with a new list of events.</summary>
    public override bool IsShowAble() => base.IsShowAble() && SceneSubsidyMgr.Instance.GetSceneSubsidyData(SceneSubsidyNames.TiliBottle)?.IsCanPopup() != false;

    public override void HandleEntranceClick() => SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.TiliBottle);
}
