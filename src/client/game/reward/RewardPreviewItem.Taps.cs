namespace Snoutkin.Client;

// What a tap tells about a reward.
public partial class RewardPreviewItem
{
    private void OnBtnClickHandle()
    {
        if (!_clickable || RewardItemData is not { } item)
            return;
        switch (item.PropertyName)
        {
            case PropertyNames.PuzzlePieceRandom:
                ShowPuzzleRandomPieceTips(item);
                break;
            case PropertyNames.ShieldSkin:
                UIShieldSkinRewardInfo.Show(item.SubKey);
                break;
        }
    }

    private static void ShowPuzzleRandomPieceTips(RewardItemData item)
    {
        string pieces = string.Join(',', item.InnerRewardList.Select(static piece => piece.SubKey));
        CoroutineProxy.Start(UIManager.Instance.OpenWin(WinID.UICommonDialog, null,
            new UICommonDialogParam(StringUtils.FormatLanguage("Puzzle.RandomPuzzle.Reward.Tips", pieces), Language.GetText("Puzzle.RandomPuzzle.Reward.Title"))));
    }
}
