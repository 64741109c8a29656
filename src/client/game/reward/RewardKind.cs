using System.Collections;

namespace Snoutkin.Client;

/// <summary>What one kind of reward does in its own way. Whatever it leaves out is as for coins: an icon, an amount, the common window.</summary>
public sealed record RewardKind
{
    private static readonly RewardKind s_usual = new();

    /// <summary>A show of its own. It ends its request when the player has seen it, as <see cref="RewardMgr.ShowWin"/> does.</summary>
    public Func<RewardDisplayInfo, IEnumerator>? Show { get; init; }

    /// <summary>Draws it in lists of rewards.</summary>
    public Action<RewardPreviewItem, RewardItemData>? Icon { get; init; }

    /// <summary>What a tap on the icon tells.</summary>
    public Action<RewardPreviewDetailTipsParam>? Tips { get; init; }

    /// <summary>Some pictures fill their box more than others.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Among several gains at once the lowest comes first.</summary>
    public int Rank { get; init; }

    /// <summary>Equal boxes are opened ten at a time.</summary>
    public bool IsBox { get; init; }

    /// <summary>Equal ones become one.</summary>
    public bool IsMagicCard { get; init; }

    /// <summary>The player sees it also when he owned it already and got something in exchange.</summary>
    public bool IsShownExchanged { get; init; }

    public static RewardKind Of(string property) => Features.All.Rewards.GetValueOrDefault(property, s_usual);

    internal static string[] Where(Predicate<RewardKind> test) =>
        [.. Features.All.Rewards.Where(entry => test(entry.Value)).Select(static entry => entry.Key)];
}
