/*
 * Draws one treasure box of the voyage and answers taps on it. SetData picks picture, island and
 * clip from the box's type and status, and ShowStatus swaps the animated box for the still image
 * once the box is complete. A tap on a locked box raises the event that shows its rewards; on an
 * unlocked one it requests the reward, and success leads back to ShowStatus.
 */
namespace Snoutkin.Client;

/// <summary>A treasure box on the map: out of reach, waiting to be opened, or empty.</summary>
public sealed class SnoutAdventureTreasureBoxItem : Component
{
    private const string LockedClip = "box1", ReadyClip = "box2";

    [Child("Bank")] private Node _bank = null!;
    [Child("Isle")] private Node _isle = null!;
    [Child("Open")] private Image _boxImg = null!;
    [Child("Shadow")] private Node _shadow = null!;
    [Child("Box")] private ClipPlayer _box = null!;
    [Child] private Button _btn = null!;
    [FromTemplate] private List<Sprite> _boxSprites = [];
    private SnoutAdventureTreasureBoxData? _data;
    private int _boxIndex;

    protected override void Awake() => _btn.OnClick += OnBoxClickHandler;

    public void SetData(SnoutAdventureTreasureBoxData data)
    {
        _data = data;
        // With three sprites, type 1 gives index 0 and type 3 gives 2, while 0 or 9 is held at the
        // nearest end. At least one sprite must be there: Math.Clamp throws when the maximum lies
        // below the minimum.
        _boxIndex = Math.Clamp(data.BoxType - 1, 0, _boxSprites.Count - 1);
        _boxImg.Sprite = _boxSprites[_boxIndex];
        _boxImg.SetNativeSize();
        // The finest box has an island of its own.
        _isle.SetActive(_boxIndex == _boxSprites.Count - 1);
        _bank.SetActive(!_isle.ActiveSelf);
        _box.Skin = _boxIndex.ToString(System.Globalization.CultureInfo.InvariantCulture);
        ShowStatus();
        if (data.Status != SnoutAdventureGateStatus.Complete)
            _box.Play(data.Status == SnoutAdventureGateStatus.Unlock ? ReadyClip : LockedClip, loop: true);
    }

    private void ShowStatus()
    {
        bool isEmpty = _data!.Status == SnoutAdventureGateStatus.Complete;
        _boxImg.Node.SetActive(isEmpty);
        _shadow.SetActive(isEmpty);
        _box.Node.SetActive(!isEmpty);
        _btn.Enabled = !isEmpty;
    }

    private void OnBoxClickHandler()
    {
        if (_data?.Status == SnoutAdventureGateStatus.Lock)
            EventCenter.Invoke(EventNames.ShowSnoutAdventureRewardTipsEvent, new CommonRewardTipsData(Screens.WorldToScreen(_boxImg.Node.Position), _boxImg.Node, _data.Rewards));
        else if (_data?.Status == SnoutAdventureGateStatus.Unlock)
            SnoutAdventureMgr.Instance.StartRoutine(SnoutAdventureMgr.Instance.RequestSnoutAdventureReward(OnGetRewardHandler));
    }

    private void OnGetRewardHandler(bool isSucc)
    {
        // The request runs on the manager, so its answer can come after this box is gone.
        if (isSucc && this.IsAlive())
            ShowStatus();
    }
}
