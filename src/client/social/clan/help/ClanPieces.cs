using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The pieces of one event, as the window to ask for them shows them.</summary>
public sealed record ClanDonatePieceData(string activityName, List<RewardItemData> pieceList, int titleIdx, string titleName, int curTimes, int totalTimes);

/// <summary>Events whose pieces members can ask for.</summary>
/// <param name="HasNumberInKey">Pieces have names of their own, not one name and a number.</param>
internal sealed record ClanPieces(ModuleType Module, string Key, string Activity, int Title, int Count, bool HasNumberInKey)
{
    public static readonly ClanPieces[] All =
    [
        new(ModuleType.Fruit, PropertyNames.IndentProp, "fruit", 1, 4, false),
        new(ModuleType.MagicTree, PropertyNames.MagicTreePiece, "magicTree", 3, 6, false),
        new(ModuleType.Mining, PropertyNames.MinePiece, "mining", 2, 6, true),
        new(ModuleType.Piece, PropertyNames.PuzzlePiece, "puzzle", 0, 9, true),
    ];

    public bool IsRunning => ActivityCenterMgr.Instance.GetActivityData(Activity) is { LeftSecond: > 0 }
        && (Module != ModuleType.Piece || PuzzleMgr.Instance.puzzleData is { selectHard: true });

    public ClanDonatePieceData ToRow(ClanDonateInfo? info) => new(Activity, [.. Enumerable.Range(1, Count).Select(n => Piece(n, info))], Title,
        Language.GetText("Activity.Name." + Activity, true), info?.times ?? 0, info?.limit ?? 0);

    private RewardItemData Piece(int number, ClanDonateInfo? info)
    {
        int owned = info?.GetPropertyNum(Key, number) ?? 0;
        return HasNumberInKey
            ? new RewardItemData(Key + number.ToString(CultureInfo.InvariantCulture), owned, owned)
            : new RewardItemData(Key, owned, owned, number);
    }

    /// <summary>The name without the piece's number.</summary>
    public static string BaseOf(string key) => string.Concat(key.Where(static letter => !char.IsAsciiDigit(letter)));

    /// <summary>Which piece it is: by its own number, or by the one in its name.</summary>
    public static int NumberOf(RewardItemData piece) => piece.SubKey != 0 ? piece.SubKey
        : int.TryParse(string.Concat(piece.PropertyName.Where(char.IsAsciiDigit)), NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;

    public static ModuleType ModuleOf(string key) => Array.Find(All, kind => kind.Key == BaseOf(key))?.Module ?? ModuleType.GuardCard;
}
