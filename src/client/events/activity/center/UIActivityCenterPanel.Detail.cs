/*
 * Fills the right tab of the activity centre after a selection. SeletActivity draws at once from
 * what the record already holds, then asks the server for details and loads the picture again when
 * they bring one. RefreshDetailView chooses between the standard view, the standard view with an
 * overlay, and a page of its own. Pages and local pictures load in coroutines that compare their
 * activity with Current after waiting, and Arrange divides the height between picture, text and
 * what lies below.
 */
using System.Collections;

namespace Snoutkin.Client;

// What the open tab shows: the picture is as high as what lies below it allows. A page that comes late belongs to a tab that is not open any more, and is dropped.
public sealed partial class UIActivityCenterPanel
{
    /// <summary>These bring a picture of their own, whatever the server's answer says.</summary>
    private static readonly List<string> names =
    [
        ActivityName.Dungeon, ActivityName.WebShop, ActivityName.IndentMission, ActivityName.Pic, ActivityName.LuckPool,
        ActivityName.GuardCardExchange, ActivityName.WheelEvent, ActivityName.MagicTree, ActivityName.SnoutAdventure, ActivityName.NewWheelEvent,
    ];

    private const float Gap = 12, PrizesHeight = 156, StoryHeight = 204, OneLine = 34, ThreeLines = 90, LargestPicture = 400, PictureShape = 1.8f;

    private void SeletActivity(int index)
    {
        Debug.Log(StringUtils.Format("{0} SeletActivity index={1}", logTag, index));
        // An index outside the list, as with an empty one, leaves the selection and the view as
        // they are.
        if (index < 0 || index >= _actDatas.Count)
            return;
        _curSelectIndex = index;
        BringIn(index, ScrollSeconds);
        // A picture load broken off by a change of tab leaves its loading sign on, so each
        // selection starts by hiding it.
        _loadingGo.SetActive(false);
        var activity = _actDatas[index];
        // The servers know a picture at most: on a bad line the last event's page would stay under this tab.
        RefreshDetailView(activity);
        if (activity.DetailData == null && !activity.IsStopDetail)
            StartRoutine(ActivityCenterMgr.Instance.RequestActivityCenterDetail(activity.ID, detail =>
            {
                // The answer may come after another tab was chosen, and one without a picture
                // would change nothing.
                if (activity == Current && detail is { ImageUrl.Length: > 0 })
                    StartRoutine(LoadDetailImage(activity));
            }));
        activity.OnActCenterEntranceClick();
    }

    /// <summary>Without anything that runs there is nothing to open.</summary>
    private void ShowEmpty()
    {
        if (_actDatas.Count > 0)
            return;
        _detailNode.SetActive(false);
        _loadingGo.SetActive(false);
        _overlayNode.DestroyChildren();
        _customDetailNode.DestroyChildren();
        _helpButton.Node.SetActive(false);
    }

    /// <summary>News have no end.</summary>
    private static string TimeTextOf(ActivityData? activity) => activity is { IsShowLeftSecond: true } ? activity.RemainTimeText : "";

    private void RefreshDetailView(ActivityData activity)
    {
        _overlayNode.DestroyChildren();
        _customDetailNode.DestroyChildren();
        // The next line fails on null, so the tabs may hold only activities with an entry in
        // ActivityCenterConfigList.
        var config = activity.ConfigData!;
        bool isStandard = config.DetailPrefabPath.Length == 0 || config.isOverlay;
        _detailNode.SetActive(isStandard);
        _customDetailNode.SetActive(!isStandard);
        _countdownText.Content = TimeTextOf(activity);
        // The parent is hidden along with the text, so no empty frame stays behind for activities
        // without an end.
        _countdownText.Node.Parent!.SetActive(isStandard && _countdownText.Content.Length > 0);
        _helpButton.Node.SetActive(isStandard && !string.IsNullOrEmpty(config.HelpContentKey));
        _goText.Content = Language.GetText(!isStandard ? "Common.ButtonText.OK" : activity.ID == ActivityName.Notice ? "ActivityCenter.Button.Read" : "ActivityCenter.Go");
        if (!isStandard)
        {
            StartRoutine(LoadPage(activity, config.DetailPrefabPath, _customDetailNode));
            return;
        }
        StartRoutine(LoadDetailImage(activity));
        (_detailTitleText.Content, _detailDescText.Content) = (activity.GetDetailTitle(), activity.GetDetailDesc());
        // Comes after the texts are set, because ShowPrizes reads the description to decide what
        // is visible.
        ShowPrizes(activity, hasOwnPage: config.isOverlay);
        if (config.isOverlay)
            StartRoutine(LoadPage(activity, config.DetailPrefabPath, _overlayNode));
    }

    /// <summary>Between picture and text lies what can be won. Where nothing is known of that, the text takes the whole place.</summary>
    private void ShowPrizes(ActivityData activity, bool hasOwnPage)
    {
        // An overlay page suppresses the prizes even when the record has some.
        bool hasPrizes = !hasOwnPage && activity.Prizes.Count > 0, hasText = _detailDescText.Content.Length > 0 && !activity.IsHideCenterPanelBottomDesc();
        _prizesNode.SetActive(hasPrizes);
        if (hasPrizes)
        {
            _prizes.SetData(activity.Prizes);
            _prizeImage.Sprite = _prizePictures.Get(activity.ID) ?? _prizePictures.Get("other");
        }
        // The short strip goes with prizes or an overlay, the large story box with neither; both
        // stay hidden without text.
        _detailDescContent.SetActive(hasText && (hasOwnPage || hasPrizes));
        _storyNode.SetActive(hasText && !hasOwnPage && !hasPrizes);
        _storyText.Content = _detailDescText.Content;
        // With an overlay 0 is only the first guess: LoadPage arranges again with the page's real
        // height.
        Arrange(hasPrizes ? PrizesHeight : hasOwnPage || !hasText ? 0 : StoryHeight);
    }

    private void Arrange(float below)
    {
        // With a node 500 high and prizes below, room is 500 - 24 - 156 = 320.
        float room = _detailNode.Height - 2 * Gap - below;
        // The text gets what the largest picture leaves over, or its preferred height if that is
        // more, within 34 to 90. In a room of 320 a text that prefers 60 gets 60; in one of 520
        // the 120 left over are cut to 90.
        _detailDescContent.Height = Math.Clamp(Math.Max(room - LargestPicture, _detailDescText.PreferredHeight), OneLine, ThreeLines);
        // Depends on ActiveSelf, so the strip must be switched before Arrange runs. In a room of
        // 320 with a strip of 60 the picture gets 320 - 66 = 254; without a strip it gets all 320.
        _banner.Height = Math.Min(LargestPicture, room - (_detailDescContent.ActiveSelf ? _detailDescContent.Height + Gap / 2 : 0));
        _detailDescContent.AnchoredPosition = _detailDescContent.AnchoredPosition with { Y = -Gap - _banner.Height - Gap / 2 };
        var window = _detailImage.Node.Parent!.Size;
        // Covers the window and keeps the shape, letting one side overflow: a window of 720 by 254
        // gives 720 by 400, one of 360 by 254 gives 457.2 by 254.
        _detailImage.Node.SetSize(window.X > window.Y * PictureShape ? (window.X, window.X / PictureShape) : (window.Y * PictureShape, window.Y));
    }

    private IEnumerator LoadPage(ActivityData activity, string path, Node parent)
    {
        var request = GameAssetsManager.LoadAsset<Template>(path);
        yield return Wait.Until(request.IsLoadComplete);
        if (activity == Current && request.GetAsset(0) is Template template)
        {
            // Choosing the same tab twice starts two loads that both pass the check above; without
            // this their pages would pile up.
            parent.DestroyChildren();
            var page = template.Create(parent);
            if (parent == _overlayNode)
                Arrange(page.Height);
        }
    }

    private IEnumerator LoadDetailImage(ActivityData activity)
    {
        string address = activity.DetailData?.ImageUrl ?? "";
        // For the listed ids the server's address is skipped and SkinBanner is tried; if that is
        // empty too, the local picture is used.
        string key = names.Contains(activity.ID) ? "" : address;
        if (key.Length == 0)
            key = activity.SkinBanner;
        Debug.Log(logTag + " LoadDetailImage actID: " + activity.ID + " ImageUrl: " + key);
        if (key.Length > 0)
        {
            _detailImage.LoadByRawUrl = true;
            string name = I18NManager.Instance.QueryCdnImageUrl(key);
            Debug.Log($"{logTag} data.DetailData.ImageUrl: {address} imgKey: {key} imageName: {name} ");
            // A key known to the image list becomes a CDN address, a full web address is used as
            // it stands, and anything else falls through to the local picture.
            string picture = name.Length > 0 ? GameConfig.GetCdnImageUrl(name, "img/changeLog/") : Host.IsWebAddress(key) ? key : "";
            if (picture.Length > 0)
            {
                _detailImage.Node.SetActive(true);
                // Nothing has been awaited up to here, so no check against Current is needed.
                _detailImage.ForceLoadImage(picture);
                yield break;
            }
        }
        _loadingGo.SetActive(true);
        var request = GameAssetsManager.LoadAsset<Sprite>("Assets/ActivityDetail/" + activity.BannerName);
        yield return Wait.Until(request.IsLoadComplete);
        // The loading sign is left alone, since by now it belongs to the tab that is open.
        if (activity != Current)
            yield break;
        _loadingGo.SetActive(false);
        // Without a local picture the image node is left as it was.
        if (request.GetAsset(0) is not Sprite sprite)
            yield break;
        _detailImage.Image!.Sprite = sprite;
        _detailImage.Node.SetActive(true);
    }
}
