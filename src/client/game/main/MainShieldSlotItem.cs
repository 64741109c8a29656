/*
 * Shows the bottom and the icon of a shield slot and can swap both during a clip. ShowChangeAni
 * stores the new pair and starts the clip; the clip's own event then puts the sprites in.
 */
namespace Snoutkin.Client;

/// <summary>One place in the row of shields.</summary>
public sealed class MainShieldSlotItem : Component
{
    private const string ChangeClip = "Icon_Shield", ChangeEvent = "Change";

    [Child("Bottom")] private Image _slotImg = null!;
    [Child("Shield")] private Image _iconImg = null!;
    private ClipPlayer _ani = null!;
    private Sprite? _slot2Sp, _icon2Sp;

    protected override void Awake()
    {
        _ani = Node.GetOrAdd<ClipPlayer>();
        // The player runs just for the change clip: ShowChangeAni switches it on and completion
        // switches it off again.
        _ani.Enabled = false;
        _ani.OnEvent += OnAniEvent;
        _ani.OnComplete += _ => _ani.Enabled = false;
    }

    public void SetSlotBottom(Sprite sprite) => _slotImg.Sprite = sprite;
    public void SetSlotFront(Sprite sprite) => _iconImg.Sprite = sprite;

    public void ShowChangeAni(Sprite? slot, Sprite? icon)
    {
        (_slot2Sp, _icon2Sp) = (slot, icon);
        // Half a pair plays nothing, so the event handler finds both sprites set.
        if (slot == null || icon == null)
            return;
        _ani.Enabled = true;
        _ani.Play(ChangeClip);
    }

    private void OnAniEvent(string name, string text)
    {
        if (name != ChangeEvent)
            return;
        SetSlotBottom(_slot2Sp!);
        SetSlotFront(_icon2Sp!);
    }
}
