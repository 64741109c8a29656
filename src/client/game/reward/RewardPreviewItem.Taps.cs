namespace Snoutkin.Client;

// What a tap tells about a reward.
public partial class RewardPreviewItem
{
    private void OnBtnClickHandle()
    {
        if (!_clickable || RewardItemData is not { } item)
            return;
        var param = new RewardPreviewDetailTipsParam(item, _iconButton.Node);
        switch (item.PropertyName)
        {
            case PropertyNames.PuzzlePieceRandom:
                ShowPuzzleRandomPieceTips(item);
                break;
            case PropertyNames.ShieldSkin:
                UIShieldSkinRewardInfo.Show(item.SubKey);
                break;
            case PropertyNames.RandomDiamondCard:
                RewardPreviewDetailTipsBase.Show(PreviewDetailTipsPath.RandomDiamondCard, param);
                break;
            case PropertyNames.MagicCardDiamond:
                RewardPreviewDetailTipsBase.Show(PreviewDetailTipsPath.DiamondMagicCard, param);
                break;
            case PropertyNames.SeasonBox:
                PreviewDetailTips_SeasonBox.Show(param);
                break;
            case PropertyNames.LuckyBox:
                RewardPreviewDetailTips.Show(param);
                break;
            case PropertyNames.Energy:
                PreviewDetailTips_BetBlast.Show(param);
                break;
            case PropertyNames.TriggerActivity:
                ShowTriggerActivityDetailTips(param);
                break;
        }
    }

    private static void ShowTriggerActivityDetailTips(RewardPreviewDetailTipsParam param)
    {
        switch ((ActivityPropsType)param.Reward.SubKey)
        {
            case ActivityPropsType.BetBlast:
                PreviewDetailTips_BetBlast.Show(param);
                break;
            case ActivityPropsType.CardsBoom:
                PreviewDetailTips_CardBoom.Show(param);
                break;
            case ActivityPropsType.IslandDiscount:
                PreviewDetailTips_IslandDiscount.Show(param);
                break;
            case >= ActivityPropsType.SetBlast and <= ActivityPropsType.TreasureHunt:
                PreviewDetailTips_SetBlast.Show(param);
                break;
        }
    }

    private static void ShowPuzzleRandomPieceTips(RewardItemData item)
    {
        string pieces = string.Join(',', item.InnerRewardList.Select(static piece => piece.SubKey));
        UIManager.Open(WinID.UICommonDialog,
            new UICommonDialogParam(StringUtils.FormatLanguage("Puzzle.RandomPuzzle.Reward.Tips", pieces), Language.GetText("Puzzle.RandomPuzzle.Reward.Title")));
    }
}
