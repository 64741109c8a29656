/*
 * Fills one reusable row of the message list and carries out what its button offers. SetData
 * derives a MessageForm from the message, sets texts, status icon, reward well and button from it,
 * and can run again on the same row with another message. Sprites and reward replies can therefore
 * arrive after the row has moved on, so those callbacks compare _messageData with the message they
 * were started for. Awake has to run before SetData, because it keeps the layout values and the
 * sprite that the later methods start from.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A row of the message list.</summary>
public sealed class MessageItem : Component
{
    private const int NameLength = 8;
    private const float StatusSize = 64;
    private const float ButtonRoom = 48;

    /// <summary>Without an age below it the button moves to the middle.</summary>
    private const float ButtonDrop = 10;

    [Child("Button")] private Button _btn = null!;
    [Child("Button/Text")] private Text _btnText = null!;
    [Child("Well")] private Node _well = null!;
    [Child("Well/Icon")] private Image _infoIcon = null!;
    [Child("Well/Box")] private Node _rewardBoxSpine = null!;
    [Child("Status")] private Image _statusIcon = null!;
    [Child("Desc")] private Text _descText = null!;
    [Child("PlayerDesc")] private Text _playerDescText = null!;
    [Child("Time")] private Text _timeText = null!;
    [Child("PlayerInfo")] private PlayerInfoNode _playerInfo = null!;

    private MessageData? _messageData;
    private Action? _btnClickHandler;
    private Sprite? _dungeonSprite;
    private Vec2 _btnLastPos;
    /// <summary>
    /// Width of the player text as laid out. SetData subtracts from this value and not from the
    /// current width, so ButtonRoom is never taken off twice.
    /// </summary>
    private float _descWidth;
    private bool _isWaiting;

    protected override void Awake()
    {
        // Subscribed once. ShowButton only swaps the handler, so a reused row does not pile up
        // subscriptions.
        _btn.OnClick += () => _btnClickHandler?.Invoke();
        _btnLastPos = _btn.Node.AnchoredPosition;
        // Must be read before ShowInfo overwrites the icon; it is the fallback for a message
        // without clan icon or rewards.
        _dungeonSprite = _infoIcon.Sprite;
        _descWidth = _playerDescText.Node.Width;
        _playerInfo.SetAvatarClickHandle(static player =>
        {
            if (player.Uid > 0)
                UIManager.Open(WinID.OtherUserProfilePanel, new LeaderboardRankData { BaseData = player });
        });
    }

    public void SetData(MessageData message)
    {
        _messageData = message;
        var form = MessageForm.Of(message);
        bool hasPlayer = form.Player != null;
        _playerInfo.Node.SetActive(hasPlayer);
        _descText.Node.SetActive(!hasPlayer);
        _playerDescText.Node.SetActive(hasPlayer);
        (hasPlayer ? _playerDescText : _descText).Content = form.Text;
        // The button needs more room than an icon.
        _playerDescText.Node.Width = form.Action == MessageAction.None ? _descWidth : _descWidth - ButtonRoom;
        if (form.Player != null)
        {
            _playerInfo.SetPlayerData(form.Player, hideIconWhenNotVip: true, NameLength);
            _playerInfo.SetStarInfoVisible(form.HasStars);
        }
        _timeText.Node.SetActive(form.HasAge);
        _timeText.Content = MessageForm.AgeText(message.time);
        ShowStatus(message, form);
        ShowInfo(form);
        ShowButton(message, form);
    }

    private void ShowStatus(MessageData message, MessageForm form)
    {
        _statusIcon.Node.SetActive(form.StatusIcon != null);
        if (form.StatusIcon == null)
            return;
        SetStatus(GlobalAssets.GetSprite(Global.Assets.CommonAtlas, form.StatusIcon));
        // The common icon set above stays in place while the skin's sprite loads, and remains if
        // that sprite comes back null.
        if (form.ShowsShield && ShieldSkinMgr.Instance.Data.CurrentWearSkin is { } skin)
            CoroutineProxy.Start(ShieldSkinMgr.Instance.LoadFrontSprite(skin.ID, sprite =>
            {
                // The row may show something else by now.
                if (this.IsAlive() && sprite != null && _messageData == message)
                    SetStatus(sprite);
            }));
    }

    /// <summary>
    /// Brings icons of different sizes to one height. The native size has to be set first, since
    /// the scale is taken from it: a sprite 128 high gets 64 / 128 = 0.5. Math.Max keeps a height
    /// of 0 from giving an infinite scale.
    /// </summary>
    private void SetStatus(Sprite? sprite)
    {
        _statusIcon.Sprite = sprite;
        _statusIcon.SetNativeSize();
        _statusIcon.Node.Scale = StatusSize / Math.Max(1, _statusIcon.Node.Height);
    }

    /// <summary>
    /// Two or more rewards show the box, a single one shows its own sprite. The icon appears only
    /// without a box, without a player and with some text; a clan icon then goes before the reward.
    /// </summary>
    private void ShowInfo(MessageForm form)
    {
        bool hasBox = form.HasBox || form.Rewards.Count > 1;
        bool hasIcon = !hasBox && form.Player == null && form.Text.Length > 0;
        _well.SetActive(hasBox || hasIcon);
        _rewardBoxSpine.SetActive(hasBox);
        _infoIcon.Node.SetActive(hasIcon);
        if (!hasIcon)
            return;
        if (form.ClanIcon > 0)
            _infoIcon.Sprite = GlobalAssets.GetSprite(Global.Assets.ClanIconAtlas, "sys_clan_icon_" + form.ClanIcon.ToString(CultureInfo.InvariantCulture));
        else
            _infoIcon.Sprite = form.Rewards is [var reward, ..] ? PropertyUtils.GetPropertySprite(reward.PropertyName, reward.SubKey) : _dungeonSprite;
    }

    private void ShowButton(MessageData message, MessageForm form)
    {
        _btn.Node.SetActive(form.Action != MessageAction.None);
        // Counted from the position kept in Awake, so repeated calls do not push the button down
        // by another 10.
        _btn.Node.AnchoredPosition = form.HasAge ? _btnLastPos : _btnLastPos - new Vec2(0, ButtonDrop);
        Utils.SetButtonLocked(_btn, form.Action == MessageAction.Collected);
        _btnText.Content = Language.GetText("MessageCenter.Btn." + form.Action switch
        {
            MessageAction.Collected => "Cliamed",
            MessageAction.EnterDungeon => "Go",
            _ => "GetReward",
        });
        // The lambdas hold the message passed in, so a tap acts on the one the row was last filled
        // with. The casts rely on each action coming with its own message type; a mismatch would
        // throw at the tap, not here.
        _btnClickHandler = form.Action switch
        {
            MessageAction.Collect or MessageAction.CollectPass => () => Collect(message, MessageCenterMgr.Instance.RequestMsgCenterReward),
            MessageAction.CollectInvite => () => Collect(message, (_, callback) =>
                MessageCenterMgr.Instance.RequestInviteReward(((MessageData_InviteReward)message).puid, callback)),
            MessageAction.EnterDungeon => () => OnGoToDungeonNewHandler((MessageData_DungeonInviteNew)message),
            MessageAction.DungeonReward => () => OnGetDungeonRwardHandler((MessageData_DungeonRewardNew)message),
            _ => null,
        };
    }

    /// <summary>The row may show another message when the answer comes: the reward belongs to the one that was tapped.</summary>
    private void Collect(MessageData message, Func<int, Action<JToken?>, IEnumerator> request)
    {
        // The flag belongs to the row, not to the message: until the reply comes, further taps are
        // ignored even if SetData has meanwhile shown another message and set the button's lock
        // anew.
        if (_isWaiting)
            return;
        _isWaiting = true;
        Utils.SetButtonLocked(_btn, true);
        CoroutineProxy.Start(request(message.id, reply =>
        {
            _isWaiting = false;
            if (this.IsAlive() && _messageData == message)
                Utils.SetButtonLocked(_btn, false);
            // Any result but 0 ends here, with the button unlocked again and no event or reward
            // display.
            if (JsonUtils.GetRequestRet(reply) != 0)
                return;
            if (message is MessageData_WebShopPass)
                PassMgr.Instance.DoActivePass();
            EventCenter.Invoke(EventNames.GetMsgCenterReward, message);
            new RewardDisplayInfo(JsonUtils.GetJson(reply, "data")).Display();
        }));
    }

    /// <summary>
    /// Compares the seconds since the invite was made with the seconds it lasts. With createTime
    /// 1000 and remainTime 3600, a tap at 4600 still enters and one at 4601 gets the tip. Both ways
    /// close the message panel.
    /// </summary>
    private static void OnGoToDungeonNewHandler(MessageData_DungeonInviteNew invite)
    {
        if (invite.remainTime >= NewDays.LocalTimeStamp - invite.createTime)
        {
            EnterDungeon(invite, invite.remainTime);
            return;
        }
        TopTip.Show(Language.GetText("DUNGEON.KILLED.BOSS"));
        EventCenter.Invoke(EventNames.CloseMsgCenterPanel);
    }

    /// <summary>
    /// The panel closes at once, without waiting for the reply; the rewards are displayed when they
    /// arrive, and a null result shows nothing.
    /// </summary>
    private static void OnGetDungeonRwardHandler(MessageData_DungeonRewardNew prize)
    {
        CoroutineProxy.Start(DungeonMgr.Instance.GetReward(prize.dungeonKey, static rewards =>
        {
            if (rewards != null)
                rewards.ToDisplay().Display();
        }));
        EventCenter.Invoke(EventNames.CloseMsgCenterPanel);
    }

    private static void EnterDungeon(DungeonMessageData message, long remainTime)
    {
        var help = new JObject { ["dungeonId"] = message.dungeonKey, ["friendId"] = message.uid, ["totalTime"] = remainTime };
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Dungeon, JumpFormType.None, new DungeonHelpExtra(help)));
        EventCenter.Invoke(EventNames.CloseMsgCenterPanel);
    }
}
