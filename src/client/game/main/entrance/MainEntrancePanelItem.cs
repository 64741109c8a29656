namespace Snoutkin.Client;

/// <summary>An icon with the usual parts: picture, name, time, red dot and button. What a template leaves out is not shown.</summary>
public abstract class MainEntrancePanelItem : MainEntranceItem
{
    protected Node _panelTrans = null!;
    protected Image? _iconImage;
    protected UICdnImage? _cdnImage;
    protected Text? _nameText, _timeText;
    protected Button? _button;

    protected override void OnItemAwake()
    {
        base.OnItemAwake();
        _panelTrans = Node.Find("Panel") ?? Node;
        foreach (var part in _panelTrans.Children)
            TakePart(part);
    }

    /// <summary>The time stands there at once, not only at the next tick.</summary>
    public override void SetItem(ActivityData data, ActivityPosition position)
    {
        base.SetItem(data, position);
        OnCountDown();
    }

    private void TakePart(Node part)
    {
        switch (part.Name)
        {
            case "Icon":
                _iconImage = part.Get<Image>();
                _cdnImage = part.Get<UICdnImage>();
                break;
            case "RedDot":
                _redPointGO = part;
                BeatRedDot(part);
                break;
            case "Name":
                _nameText = part.GetInChildren<Text>();
                break;
            case "Time":
                _timeText = part.GetInChildren<Text>();
                part.SetActive(false);
                break;
            case "Button":
                _button = part.Get<Button>();
                if (_button != null)
                    _button.OnClick += OnItemClick;
                break;
        }
    }

    private static void BeatRedDot(Node dot) =>
        Tween.Sequence(dot.ScaleTo(0.85f, 0.5f, Ease.InSine), dot.ScaleTo(1, 0.5f, Ease.OutSine)).Loop();

    protected virtual void OnItemClick()
    {
        PlayClickPulse();
        OnItemClickHandler();
        Data?.OnEntranceClick();
    }

    /// <summary>Before the activity hears of the click.</summary>
    protected virtual void OnItemClickHandler() { }

    protected override void SetContent()
    {
        base.SetContent();
        ShowIcon();
        SetName(Data?.GetName());
    }

    protected void ShowIcon()
    {
        if (Data == null)
            return;
        SetIcon(Data.GetIconSprite());
        LoadPicture();
    }

    protected void SetIcon(Sprite? sprite)
    {
        if (_iconImage == null || sprite == null)
            return;
        _iconImage.Sprite = sprite;
        _iconImage.SetNativeSize();
    }

    /// <summary>A run can bring its own picture.</summary>
    protected void LoadPicture()
    {
        if (_cdnImage == null || !Host.IsWebAddress(Data?.IconUrl))
            return;
        _cdnImage.LoadByRawUrl = true;
        _cdnImage.Url = Data!.IconUrl;
    }

    protected void SetName(string? name)
    {
        if (_nameText != null)
            _nameText.Content = name ?? "";
    }

    /// <summary>The capsule and its text show together, in the place of the name.</summary>
    protected void ShowTime(bool show) => _panelTrans.Find("Time")?.SetActive(show);

    /// <summary>Hours of three digits tell nobody anything: what lasts for weeks keeps its name.</summary>
    protected static bool IsClockReadable(long seconds) => seconds < 100 * NewDays.SecondPerHour;

    protected void SetTime(string time)
    {
        if (_timeText != null)
            _timeText.Content = time;
    }

    /// <summary>The time that is left, or nothing once it is over.</summary>
    protected void SetLeftTime() => SetTime(Data is { LeftSecond: > 0 } data ? StringUtils.SecondToHMS(data.LeftSecond) : "");

    /// <summary>Another picture for the running season.</summary>
    protected void SwapIcon(object? obj)
    {
        if (obj is Dictionary<string, string> change && Data != null && change.GetValueOrDefault("id") == Data.ID)
            SetIcon(ActivityData.DefaultIcon(change.GetValueOrDefault("newIcon", "")));
    }
}
