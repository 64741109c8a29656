using System.Collections;

namespace Snoutkin.Client;

/// <summary>A panel with tabs that drops down from the upper edge of the screen.</summary>
public sealed class CommonDropDownPanel : Component
{
    [Child("Panel")] private SliderPanel _sliderPanel = null!;
    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Tabs")] public TabGroup tabGroup = null!;

    /// <summary>For the owner, who decides whether the panel comes with the window.</summary>
    public bool isAutoDrop = true;
    public Action? onCloseCallback;

    protected override void Awake() => _closeBtn.OnClick += Hide;

    /// <summary>Closed without a slide, it drops down again all the same.</summary>
    protected override void OnDisable() => _sliderPanel.PutAway();

    public void Show() => GameStateUtils.DisableInputUntil(_sliderPanel.Show());

    public void Hide() => StartRoutine(HideAndTell());

    private IEnumerator HideAndTell()
    {
        yield return GameStateUtils.DisableInputUntil(_sliderPanel.Hide());
        onCloseCallback?.Invoke();
    }
}
