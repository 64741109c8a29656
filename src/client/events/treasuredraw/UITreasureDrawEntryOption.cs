/*
 * Asks the player, in a window, whether to enter a newly opened ring at once. Show passes the
 * ring's info in and waits for the window; SetContent then picks the button and the text that fit
 * the ring. The explore button closes the window with the ring as its result, and Later closes it
 * without one.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A gate has opened: explore the ring behind it now, or later?</summary>
public sealed class UITreasureDrawEntryOption : UIWin
{
    [Child("Panel/Content/Text")] private Text _contentText = null!;
    [Child("Panel/Content/Buttons/Later")] private Button _laterButton = null!;
    [Child("Panel/Content/Buttons/Inner")] private TreasureDrawExploreButton _innerButton = null!;
    [Child("Panel/Content/Buttons/Center")] private TreasureDrawExploreButton _centerButton = null!;

    /// <param name="callback">Gets the ring when the player goes in now.</param>
    public static IEnumerator Show(TreasureDrawRoundInfo roundInfo, Action<object?> callback) =>
        UIManager.Instance.OpenWin(WinID.UITreasureDrawEntryOption, callback, roundInfo);

    protected override void OnAwake()
    {
        base.OnAwake();
        _laterButton.OnClick += CloseWithoutParam;
        // The second argument is a callback of the button; here it closes the window without a
        // ring, so nothing is entered.
        _innerButton.Init(TreasureDrawRoundType.Inner, CloseWithoutParam, OnExploreButtonClicked);
        _centerButton.Init(TreasureDrawRoundType.Center, CloseWithoutParam, OnExploreButtonClicked);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is TreasureDrawRoundInfo info)
            SetContent(info);
    }

    private void SetContent(TreasureDrawRoundInfo info)
    {
        bool isInner = info.Type == TreasureDrawRoundType.Inner;
        _innerButton.SetActive(isInner, info);
        _centerButton.SetActive(info.Type == TreasureDrawRoundType.Center, info);
        // Every type but Inner gets the center text, while the center button shows for Center
        // alone, so the info should be of one of these two rings.
        _contentText.Content = StringUtils.FormatLanguage(isInner ? "TreasureDraw.EntryOption.Content.Inner" : "TreasureDraw.EntryOption.Content.Center", info.LeftTimes);
    }

    private void OnExploreButtonClicked(TreasureDrawRoundType type) => Close(type);
}
