/*
 * Builds the board and draws it from the manager's shared data. OnAwake creates the cards once;
 * each opening runs InitView, which restores an interrupted game, and RefreshUI, which draws
 * levels, prizes and the exit lock. A click goes to OnCardClicked, and after a turn NextLevel
 * calls RefreshUI again. When the joker is found, its popup decides in OnWinReviveClose whether
 * play goes on or the game ends.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The board: four cards, the levels, and what has been won.</summary>
public sealed partial class UIBetCardGamePanel : UIWin
{
    private const int CardCount = 4;
    private const float BigIconSize = 50;

    [Child("Card")] private Template _cardTemplate = null!;
    [Child("Prize")] private Template _prizeTemplate = null!;
    [Child("Ribbons")] private Template _ribbonEffectPre = null!;
    [Child("Earth")] private Node _earthGO = null!;
    [Child("Clouds")] private Node _cloudGO = null!;
    [Child("Cards")] private Node _cards = null!;
    [Child("Tray/Exit")] private Button _btnExit = null!;
    [Child("Rule")] private Button _btnRule = null!;
    [Child("Mascot")] private ClipPlayer _mascot = null!;
    [Child("Big/Item")] private RewardPreviewItem _curLevelBigReward = null!;
    [Child("Big/Item/Icon")] private Image _bigRewardIcon = null!;
    [Child("Tray/Rewards")] private Node _rewardsTrans = null!;
    [Child("Tray/Hint")] private Node _hint = null!;
    [Child("Title")] private Node _levelTitle = null!;
    [Child("Big")] private Node _levelReward = null!;
    [Child("Title/Previous")] private Image _tagPre = null!;
    [Child("Title/Current")] private Image _tagCur = null!;
    [Child("Title/Next")] private Image _tagNext = null!;
    [Child("Title/Lucky")] private Image _tagNextLuckyLevel = null!;
    [FromTemplate] private Sprite? _tagSpriteLuckyLevel = null;
    [FromTemplate] private Sprite? _tagSpriteNormalLevel = null;
    [FromTemplate] private int cloudRotateSpeed = 6;

    private readonly List<UIBetCardCard> _cardItemList = [];
    /// <summary>
    /// Filled by SetTotalReward and searched by GainReward for the slot a prize flies to.
    /// </summary>
    private readonly List<RewardPreviewItem> _totalItems = [];
    private Node? _ribbonEffectNode;
    private float _earthRotationZ;

    private static BetCardMgr Mgr => BetCardMgr.Instance;
    private static BetCardData _gameData => Mgr.Data;

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnExit.OnClick += OnBtnExitClick;
        _btnRule.OnClick += ShowRules;
        for (int i = 0; i < CardCount; i++)
        {
            var card = _cardTemplate.Create<UIBetCardCard>(_cards);
            card.SetClickedCallback(OnCardClicked);
            // The position is sent to the server and is also the index in _cardItemList, by which
            // InitView finds the last card; the two have to stay equal.
            card.CardPos = i;
            _cardItemList.Add(card);
        }
    }

    internal static void ShowRules() => UIManager.Open(WinID.UICommonHelpPanel,
        new UICommonHelpPanelParam(Language.GetText("BetCard.GetReward.Help.Title"), Language.GetText("BetCard.GetReward.Help.Content"), false));

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        InitView();
        StartRoutine(Mgr.ShowWillExpireTipsIfNeed());
    }

    protected override void OnClose()
    {
        base.OnClose();
        // The ribbons are made anew for a finished game, so they must not stay for the next
        // opening.
        _ribbonEffectNode?.Destroy();
        _ribbonEffectNode = null;
    }

    /// <summary>
    /// Multiplied by the frame time, so the speed doesn't depend on the frame rate.
    /// </summary>
    protected override void Update() => _cloudGO.Rotation += GameTime.Delta * cloudRotateSpeed;

    private void InitView()
    {
        foreach (var card in _cardItemList)
            card.SetIsLuckyCard(_gameData.CurIsLuckyLevel);
        if (_gameData.CurStatus == BetCardStatus.WaitRevive)
            OpenJokerPopup();
        // Shows the joker again on the card that was turned last. A position outside the list
        // gives null and turns nothing, and a joker already open is not turned a second time.
        if (_gameData.CurStatus is BetCardStatus.WaitRevive or BetCardStatus.ReviveSuccess
            && _cardItemList.ElementAtOrDefault(_gameData.LastCardPos) is { } joker && !joker.isFliped())
            StartRoutine(joker.SetCardContent(null).FlipCard(false));
        RefreshUI();
    }

    private void RefreshUI()
    {
        int level = _gameData.CurLevel, lucky = _gameData.NextLuckyLevel;
        ShowTag(_tagPre, level - 1, level > 1, false);
        ShowTag(_tagCur, level, true, _gameData.CurIsLuckyLevel);
        // At level 3 with the lucky level at 5, the tags read 2, 3 and 4, and the extra tag shows
        // 5. With it at 4, the next tag itself takes the lucky sprite and the extra one is hidden.
        ShowTag(_tagNext, level + 1, level < _gameData.MaxLevel, lucky == level + 1);
        // The next level may be the lucky one itself: it needs no second mark.
        ShowTag(_tagNextLuckyLevel, lucky, lucky > level + 1 && lucky <= _gameData.MaxLevel, true);
        ShowBigReward();
        SetTotalReward();
        // Leaving is not offered at level 1 or on a lucky level.
        Utils.SetButtonLocked(_btnExit, level < 2 || _gameData.CurIsLuckyLevel);
    }

    private void ShowTag(Image tag, int level, bool isShown, bool isLucky)
    {
        tag.Node.SetActive(isShown);
        tag.Sprite = isLucky ? _tagSpriteLuckyLevel : _tagSpriteNormalLevel;
        // Follows the change of sprite, because the size is taken from the sprite now set.
        tag.SetNativeSize();
        tag.Node.GetInChildren<Text>()!.Content = level.ToString(CultureInfo.InvariantCulture);
    }

    private void ShowBigReward()
    {
        _curLevelBigReward.SetItem(_gameData.CurLevelMaxReward);
        // Set after SetItem, so that the icon ends at this size whatever the item did to it.
        _bigRewardIcon.Node.SetSize(BigIconSize);
        _bigRewardIcon.Node.Scale = 1;
    }

    private void SetTotalReward()
    {
        // The pattern also fails for a missing total, so the hint is shown then and the use below
        // can't meet null.
        bool hasWon = _gameData.TotalReward is { RewardCount: > 0 };
        _rewardsTrans.SetActive(hasWon);
        _hint.SetActive(!hasWon);
        if (hasWon)
            _gameData.TotalReward!.ShowByAutoLoadPreviewItem(_prizeTemplate, _rewardsTrans, _totalItems);
    }

    /// <summary>Also asked by the joker.</summary>
    internal static void AskToLeave(Action onConfirm) => UICommonDialog.Show(_gameData.NextLuckyLevel <= _gameData.CurLevel
        ? Language.GetText("BetCard.GetReward.Tips.Last")
        : StringUtils.FormatLanguage("BetCard.GetReward.Tips.Content", _gameData.NextLuckyLevel - _gameData.CurLevel),
        Language.GetText("BetCard.GetReward.Tips.Title"), onConfirm);

    private void OnBtnExitClick() => AskToLeave(() => Mgr.ExitGame(CloseWithoutParam, null));

    private void OpenJokerPopup() => UIManager.Open(WinID.UIBetCardJokerPopup, _gameData, OnWinReviveClose);

    /// <summary>Without a revival the game is over.</summary>
    private void OnWinReviveClose(object? result)
    {
        // The popup can close after the board has been destroyed.
        if (!this.IsAlive())
            return;
        // Only a boxed true counts as revived; null or another value ends the game and pays out.
        if (result is true)
            SetAllCardItemTouchEnabled(true);
        else
            Mgr.ExitGame(CloseWithoutParam, null);
    }

    private void SetAllCardItemTouchEnabled(bool enabled) => _cardItemList.ForEach(card => card.SetTouchEnabled(enabled));
}
