/*
 * Chooses the activity centre's icon, banner and texts for the wheel event from the type that the
 * manager holds. Kind is worked out on each access, so the looks follow once RequestDetail has
 * brought another type.
 */
namespace Snoutkin.Client;

/// <summary>The wheel event in the activity centre; its looks depend on what scores.</summary>
public sealed class WheelEventEntranceData : ActivityData
{
    private static string Kind => ActWheelEventMgr.Instance.GetActWheelEventData().Type switch
    {
        ActWheelEventType.Steal => "steal",
        ActWheelEventType.Attack => "attack",
        ActWheelEventType.Score => "score",
        _ => "",
    };

    /// <summary>
    /// Score events share the "all" title and description, while icon, banner and name keep
    /// "score".
    /// </summary>
    private static string TextKind => Kind == "score" ? "all" : Kind;

    protected override void SetOwnValues() => IsStopDetail = true;

    protected override void onInitFinish()
    {
        base.onInitFinish();
        CoroutineProxy.Start(ActWheelEventMgr.Instance.RequestDetail());
    }

    public override bool IsShowAble() => ActWheelEventMgr.Instance.IsValid();
    /// <summary>
    /// An unknown type has no icon; likewise the banner falls back to the plain ID and the texts to
    /// nothing, so no key or sprite name is built from half a name.
    /// </summary>
    public override Sprite? GetIconSprite() => Kind.Length == 0 ? null : Global.Assets.GetActivityIsonSprite("ActivityIcon_wheelEvent_" + Kind);
    public override string BannerName => Kind.Length == 0 ? ID : "wheelEvent_" + Kind;
    public override string GetName() => TextOf("Activity.Name.wheelEvent_", Kind);
    public override string GetDetailTitle() => TextOf("ActivityCenter.Act.Title.wheelEvent_", TextKind);
    public override string GetDetailDesc() => TextOf("ActivityCenter.Act.Desc.wheelEvent_", TextKind);
    public override bool IsHideCenterPanelBottomDesc() => WheelEventPassStageMgr.Instance.IsShowItem;

    private static string TextOf(string stem, string kind) => kind.Length == 0 ? "" : Language.GetText(stem + kind, true);
}
