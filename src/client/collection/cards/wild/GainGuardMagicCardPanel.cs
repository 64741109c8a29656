/*
 * Presents a wild card that was just gained. OnOpen takes the first reward, books it with
 * GuardCardMgr and plays the clip for its kind, while the content stays hidden until the clip
 * reports HoldDone. Each of the two buttons closes this window and starts the next one, the
 * exchange panel or the reminder.
 */
namespace Snoutkin.Client;

/// <summary>A wild card has come: use it now, or later.</summary>
public sealed class GainGuardMagicCardPanel : UIWin
{
    private const string LogTag = "[GainGuardMagicCardPanel]";

    [Child("Figure")] private ClipPlayer _skeleton = null!;
    [Child("Content")] private Node _content = null!;
    [Child("Content/Subtitle")] private Text _subtitle = null!;
    [Child("Content/Use")] private Button _useBtn = null!;
    [Child("Content/Later")] private Button _laterBtn = null!;
    private RewardItemData _card = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _useBtn.OnClick += () => Leave(MagicCardExchangePanel.Show(_card));
        _laterBtn.OnClick += () => Leave(GuardMagicCardTipPanel.Show(_card));
        _skeleton.OnEvent = (name, _) =>
        {
            // The buttons lie under the content node, so they can't be tapped before this event.
            // Other events of the clip are ignored.
            if (name == "HoldDone")
                ShowContent();
        };
    }

    private void Leave(System.Collections.IEnumerator next)
    {
        CloseWithoutParam();
        // The next window is started on CoroutineProxy and not on this one, which has just been
        // closed.
        CoroutineProxy.Start(next);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if ((openParams as RewardData)?.GetRewardByIndex(0) is not { } card)
        {
            Debug.LogError(StringUtils.Format("{0} Open GainGuardMagicCardPanel fail with openParams : {1}", LogTag, openParams));
            CloseWithoutParam();
            return;
        }
        _card = card;
        // Booked on opening and not in a button's handler, so the gain doesn't depend on what the
        // player taps.
        GuardCardMgr.Instance.OnGainMagicCardReward(card);
        _content.SetActive(false);
        _subtitle.Content = StringUtils.FormatLanguage("GuardMagicCard.Gain.Subtitle", card.Num);
        _skeleton.Skin = card.PropertyName;
        _skeleton.SetupPose();
        _skeleton.Play(card.PropertyName == PropertyNames.MagicCardDiamond ? "DiamondCard" : "WanNengKa");
        AudioPlayer.Play(AudioNames.GuardMagicCardAppear);
    }

    private void ShowContent()
    {
        _content.SetActive(true);
        AudioPlayer.Play(AudioNames.GuardMagicCardGet);
    }
}
