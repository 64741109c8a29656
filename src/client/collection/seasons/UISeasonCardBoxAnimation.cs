/*
 * Adapts the opening of guard boxes to season boxes by answering the base class's questions: how
 * many cards and extras a box holds, and where its built-in and remote art lies.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Opens the season's boxes. Their cards are not hurried.</summary>
public sealed class UISeasonCardBoxAnimation : UIGuardCardBoxAnimation
{
    protected override string LogTag => "[UISeasonCardBoxAnimation]";
    protected override bool CanSkip => false;
    protected override int ExtraNumOf(int boxId) => (int)SeasonBoxMgr.Instance.GetCardsBoomExtraNum(boxId);
    protected override IEnumerator CardNumOf(int boxId, Action<int> callback) => GuardCardMgr.Instance.GetSeasonBoxOpenNum(boxId, callback);
    protected override string BuiltInBox(int boxId) => "Assets/SeasonBox/SeasonBox" + boxId.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The bundle goes by the skin's id but the path by the box's id, so boxes with one skin share
    /// a bundle and still have separate paths.
    /// </summary>
    protected override (string Bundle, string Data) RemoteBox(int boxId) =>
        ("remote_seasonbox_" + SeasonBoxMgr.Instance.GetBoxSkinId(boxId), StringUtils.Format("Remote/SeasonBox/{0}/SeasonBox_SkeletonData", boxId));
}
