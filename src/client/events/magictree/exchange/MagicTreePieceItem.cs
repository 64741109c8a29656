/*
 * Shows pieces of the magic tree and turns taps on them into requests or events. An item draws
 * what its last SetData call brought and, when tapped, announces that data with its place on the
 * screen. The menu opens the friends window for its piece, after checking that there is someone
 * and something to send. The power baby item asks MagicTreeMgr first and announces the use from
 * the answer. Before the first SetData they hold an empty data object, so fill them before they
 * can be tapped.
 */
namespace Snoutkin.Client;

/// <param name="pos">Where on the screen the piece lies.</param>
/// <param name="data">The piece.</param>
public sealed record MagicTreePieceItemData(Vec2 pos, MagicTreePicItemData data);

/// <summary>One kind of pieces with its number. A tap asks what to do with it.</summary>
public sealed class MagicTreePieceItem : Component
{
    [Child("Icon")] private Image _icon = null!;
    [Child("Joker")] private Node _magicIcon = null!;
    [Child("Count/Text")] private Text _numText = null!;
    [Child] private Button _btn = null!;
    private MagicTreePicItemData _data = new();
    private SpriteAtlas? _atlas;

    protected override void Awake()
    {
        _btn.OnClick += () =>
            EventCenter.Invoke(EventNames.MagicTreePieceItemClick, new MagicTreePieceItemData(Screens.WorldToScreen(_icon.Node.Position), _data));
        this.Hear(EventNames.MagicTreePieceNumChanged, OnNumChanged);
    }
    /// <summary>
    /// Draws the held data object again, so a new number shows only if that same object was changed
    /// in place.
    /// </summary>
    private void OnNumChanged(object? _) => SetData(_data, _atlas);
    public MagicTreePicItemData GetPicItemData() => _data;

    public void SetData(MagicTreePicItemData data, SpriteAtlas? atlas)
    {
        (_data, _atlas) = (data, atlas);
        _numText.Content = "×" + data.ShowNum;
        _icon.Sprite = atlas?.Get("exchange_prop_" + data.PicId);
        Utils.SetGreyStatusRecursively(_icon.Node, data.ShowNum > 0);
        _magicIcon.SetActive(data.PowerBabyNum > 0);
    }
}

/// <summary>Gives a piece to a friend.</summary>
public sealed class MagicTreePieceItemMenu : Component
{
    [Child("SendButton")] private Button _sendBtn = null!;
    private MagicTreePicItemData _data = new();

    protected override void Awake() => _sendBtn.OnClick += Send;

    public void SetData(MagicTreePicItemData data)
    {
        _data = data;
        // The lock is worked out only here; Send looks at the count again, since it may have
        // fallen in the meantime.
        Utils.SetButtonLocked(_sendBtn, data.CanSendNum <= 0);
    }

    private void Send()
    {
        // Matches a guest whose list has exactly one entry, and that entry is the guest. An empty
        // list or two entries go on to the count check.
        if (Global.IsGuest && GameFriendMgr.Instance.GetFriendDataList() is [{ } only] && only.Uid == Global.UserData.Uid)
        {
            TopTip.Show(Language.GetText("MagicTree.Send.NoFriends"));
            return;
        }
        if (_data.CanSendNum <= 0)
        {
            TopTip.Show(Language.GetText("MagicTree.Piece.SendErr.Tips"));
            return;
        }
        // The friends window takes the piece as a number, so PicId must be digits here; int.Parse
        // throws on other text.
        UIManager.Open(WinID.MagicTreeFriendsUI, new MagicTreeFriendsUIParam { SendPropId = int.Parse(_data.PicId) });
        EventCenter.Invoke(EventNames.MagicTreePieceMenuBtnClick);
    }
}

/// <summary>A missing piece for which a power baby can stand in.</summary>
public sealed class MagicTreePowerBabyUseItem : Component
{
    [Child("Icon")] private Image _icon = null!;
    [Child] private Button _btn = null!;
    private MagicTreePicItemData _data = new();

    protected override void Awake() => _btn.OnClick += () =>
    {
        // Data and place are taken at the tap. SetData may give this item another piece before the
        // answer comes, and the event must still name the tapped one.
        var data = _data;
        var place = Screens.WorldToScreen(_icon.Node.Position);
        MagicTreeMgr.Instance.UsePowerBaby(data.PicId, _ => EventCenter.Invoke(EventNames.MagicTreePowerbabyUse, new MagicTreePieceItemData(place, data)));
    };

    public void SetData(MagicTreePicItemData data, SpriteAtlas? atlas)
    {
        _data = data;
        _icon.Sprite = atlas?.Get("exchange_prop_" + data.PicId);
    }
}
