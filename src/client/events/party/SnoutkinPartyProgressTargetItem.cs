/*
 * Draws one stage of the present track and handles its tap: a stage in Reward status is claimed
 * through the manager, one in None status shows its presents as tips. After a successful claim it
 * marks the stage Complete and raises the event that may turn the page.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Presents on the way: a tap takes them, or tells what they are.</summary>
public sealed class SnoutkinPartyProgressTargetItem : Component
{
    [Child] private Button _btn = null!;
    [Child("Box")] private Image _boxImg = null!;
    [Child("Tick")] private Node _tickImg = null!;
    [Child("Times")] private Text _timesText = null!;
    [Child("Light")] private Node _rewardEffectGo = null!;
    private SnoutkinPartyRewardData? _data;

    protected override void Awake() => _btn.OnClick += OnBtnClickHandle;

    public void SetItem(SnoutkinPartyRewardData? data)
    {
        _data = data;
        _timesText.Content = data?.Times.ToString(CultureInfo.InvariantCulture) ?? "";
        SetStatus();
    }

    public void SetStatus()
    {
        _tickImg.SetActive(_data?.Status == SnoutkinPartyProgressItemStatus.Complete);
        _rewardEffectGo.SetActive(_data?.Status == SnoutkinPartyProgressItemStatus.Reward);
    }

    private void OnBtnClickHandle()
    {
        if (_data is not { } level)
            return;
        // A Complete stage matches neither branch, so its tap does nothing. A second tap during a
        // claim ends at once in the manager, which remembers the Times under way.
        if (level.Status == SnoutkinPartyProgressItemStatus.Reward)
            CoroutineProxy.Start(SnoutkinPartyMgr.Instance.RequestProgressReward(level.Times, reply => OnTaken(level, reply)));
        else if (level.Status == SnoutkinPartyProgressItemStatus.None)
            EventCenter.Invoke(EventNames.ShowRewardTipsEvent, new CommonRewardTipsData(Screens.WorldToScreen(_boxImg.Node.Position), _boxImg.Node, level.Rewards));
    }

    private void OnTaken(SnoutkinPartyRewardData level, SnoutkinPartyProgressRewardRsp? reply)
    {
        // A null reply or a missing head gives null, which is not 0, so those count as failures
        // too.
        if (reply?.Head?.Code != 0)
            return;
        // The status is set on the stage that was tapped, even if this mark is gone by now. It
        // must come before the event, whose listener looks for a page with each stage Complete.
        level.Status = SnoutkinPartyProgressItemStatus.Complete;
        if (this.IsAlive())
            SetStatus();
        EventCenter.Invoke(EventNames.CheckProgressNextPage);
    }
}
