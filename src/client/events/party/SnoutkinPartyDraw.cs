using PartyMessages = Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Client;

/// <summary>What a draw has brought. It counts from its answer on, and changes the party when the player has seen it.</summary>
public sealed class SnoutkinPartyDraw
{
    private readonly IReadOnlyList<PartyMessages.SnoutkinPartyWheelInfo> _wheelInfos;
    private readonly IReadOnlyList<SnoutkinPartyBroadcastInfo> _broadcasts;
    private readonly int _luck, _progress;
    private readonly RewardDisplayInfo _display;

    public SnoutkinPartyDraw(SnoutkinPartyDrawRsp reply) : this(reply.Index, reply.Rewards, reply.Wheels, reply.Broadcasts, reply.Luck, reply.Progress) { }
    public SnoutkinPartyDraw(SnoutkinPartyDrawResult result) : this(result.Index, result.Rewards, result.Wheels, result.Broadcasts, result.Luck, result.Progress) { }

    private SnoutkinPartyDraw(int index, IEnumerable<SnoutkinPartyDrawReward> rewards, IReadOnlyList<PartyMessages.SnoutkinPartyWheelInfo> wheels,
        IReadOnlyList<SnoutkinPartyBroadcastInfo> broadcasts, int luck, int progress)
    {
        (TargetIndex, _wheelInfos, _broadcasts, _luck, _progress) = (index - 1, wheels, broadcasts, luck, progress);
        _display = new RewardDisplayInfo(Sort(rewards)) { IsMultipleRewardAnimat = true };
    }

    /// <summary>Where the light stops, from 0.</summary>
    public int TargetIndex { get; }

    /// <summary>The greatest prizes come first. All are read in the order in which the server gave them: the last total of a kind holds the others.</summary>
    internal static RewardData Sort(IEnumerable<SnoutkinPartyDrawReward> rewards)
    {
        var items = new List<RewardItemData>();
        foreach (var reward in rewards)
            foreach (var item in new RewardData(reward.Rewards).GetRewardItemList())
            {
                item.SetPriority(reward.Priority);
                items.Add(item);
            }
        return new RewardData([.. items.OrderByDescending(static item => item.Priority)]);
    }

    public void Show(SnoutkinPartyData party, Action? onShown = null) => _display.SetCompleteCallback(() =>
    {
        party.ParseWheelInfo(_wheelInfos);
        party.ParseBroadcasts(_broadcasts);
        (party.Luck, party.Progress) = (_luck, _progress);
        onShown?.Invoke();
    }).Display();
}
