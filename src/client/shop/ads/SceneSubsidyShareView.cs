/*
 * Shows the reward of one offer with up to two share buttons. Opening stores the parameter, sets
 * the buttons from the place's share settings, then fills in picture and tips from the reward. A
 * click hands the stored parameter to the share manager, and the window closes with true once the
 * share has worked. That value tells the manager's Show that the offer was not declined.
 */
namespace Snoutkin.Client;

/// <summary>Offers something for telling others about the game. It stays until that has worked, or the player has had enough.</summary>
public sealed class SceneSubsidyShareView : UIWin
{
    private const string Texts = "SceneSubsidy.ShareView.Tip.", Custom = "custom";

    [Child("Panel/Content/Show/Picture")] private Image _background = null!;
    [Child("SpriteCache")] private SpriteCache _spriteCache = null!;
    [Child("Panel/Content/Buttons/Facebook")] private Button _facebookBtn = null!;
    [Child("Panel/Content/Buttons/Messenger")] private Button _messengerBtn = null!;
    [Child("Panel/Content/Buttons/Facebook/Reward")] private RewardPreviewItem _fbPreviewItem = null!;
    [Child("Panel/Content/Buttons/Messenger/Reward")] private RewardPreviewItem _msgPreviewItem = null!;
    [Child("Panel/Content/Tip1")] private Text _tip1Text = null!;
    [Child("Panel/Content/Tip2")] private Text _tip2Text = null!;
    [Child("Panel/Content/Custom")] private Text _customText = null!;
    /// <summary>
    /// Stays null when the window is opened with something else; the share buttons then do nothing.
    /// </summary>
    private SceneSubsidyShareViewParam? _param;

    protected override void OnAwake()
    {
        base.OnAwake();
        _facebookBtn.OnClick += () => Share(ShareWay.Dialogue);
        _messengerBtn.OnClick += () => Share(ShareWay.ShareAll);
    }

    private void Share(ShareWay way)
    {
        if (_param != null)
            SceneSubsidyShareMgr.Instance.Share(_param, way, () =>
            {
                // The share ends at some later time, when the player may already have closed the
                // window.
                if (IsOpened)
                    Close(true);
            });
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _param = openParams as SceneSubsidyShareViewParam;
        // Hidden before the early return below, so that a custom text from an earlier opening
        // can't remain.
        _customText.Node.SetActive(false);
        SetButtons(_param?.Data);
        if (_param?.Data is not { RewardItemData: { } reward } data)
            return;
        // Without a picture of that name the present one stays.
        if (_spriteCache.Get(reward.PropertyName) is { } picture)
            _background.Sprite = picture;
        if (reward.PropertyName == Custom)
        {
            _customText.Node.SetActive(true);
            _customText.Content = data.GetExtraParam();
        }
        _tip1Text.Content = TipOf(reward, 1);
        _tip2Text.Content = TipOf(reward, 2);
    }

    private static string TipOf(RewardItemData reward, int line)
    {
        string key = Texts + reward.PropertyName + line;
        return Language.GetText(Language.ContainsKey(key) ? key : Texts + "common" + line);
    }

    private void SetButtons(SceneSubsidyData? data)
    {
        // A place without settings gets the Facebook button alone, with the reward beside it. With
        // settings, the button list and the reward's button are read separately.
        var setting = data?.ShareViewConfigData;
        _facebookBtn.Node.SetActive(setting == null || setting.ButtonTypes.Contains(ShareViewButtonType.Facebook));
        _messengerBtn.Node.SetActive(setting?.ButtonTypes.Contains(ShareViewButtonType.Messenger) == true);
        ShowReward(_fbPreviewItem, data, setting == null || setting.RewardButtonType == ShareViewButtonType.Facebook);
        ShowReward(_msgPreviewItem, data, setting?.RewardButtonType == ShareViewButtonType.Messenger);
    }

    private static void ShowReward(RewardPreviewItem preview, SceneSubsidyData? data, bool isShown)
    {
        // The preview sits beneath its button, so it is seen only if that button is active too.
        preview.Node.SetActive(isShown && data?.RewardItemData != null);
        if (isShown && data?.RewardItemData is { } reward)
            preview.SetItem(reward);
    }
}
