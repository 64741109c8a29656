/*
 * Steps a number by one, down to 1 and up to MaxNum. Each step goes through RefreshViewInfo, which
 * writes the text, tells the callback and then has the buttons locked or unlocked. A BuyNum or
 * MaxNum set from outside shows only after the next refresh.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Chooses how many, with a button for less and one for more.</summary>
public sealed class UIEditorNumView : Component
{
    private const float ButtonDelay = 0.05f;

    [Child("Number/Text")] private Text _numText = null!;
    [Child("Minus")] private Button _subBtn = null!;
    [Child("Plus")] private Button _plusBtn = null!;
    private Action<int>? _callback;

    public int BuyNum { get; set; } = 1;
    public int MaxNum { get; set; } = 10;

    protected override void Awake()
    {
        _subBtn.OnClick += OnSubClick;
        _plusBtn.OnClick += OnPlusClick;
        RefreshViewInfo();
    }

    protected override void OnDisable()
    {
        // Goes back to 1 without telling the callback, which is why RefreshViewInfo is not used
        // here.
        BuyNum = 1;
        _numText.Content = "1";
        UpdateBtnStatus();
    }

    public void SetChangeCallback(Action<int>? callback) => _callback = callback;

    private void OnSubClick()
    {
        if (BuyNum <= 1)
            return;
        BuyNum--;
        RefreshViewInfo();
    }

    private void OnPlusClick()
    {
        // The lock comes only after a delay, so this check is what keeps a quick second tap at 10
        // of 10 from giving 11.
        if (BuyNum >= MaxNum)
            return;
        BuyNum++;
        RefreshViewInfo();
    }

    public void RefreshViewInfo()
    {
        _numText.Content = BuyNum.ToString(CultureInfo.InvariantCulture);
        _callback?.Invoke(BuyNum);
        UpdateBtnStatus();
    }

    /// <summary>A moment later, so that the button still moves under the finger that brought it to its end.</summary>
    private void UpdateBtnStatus() => Utils.DelayCall(() =>
    {
        // The view may be destroyed while the delay runs.
        if (!this.IsAlive())
            return;
        Utils.SetButtonLocked(_subBtn, BuyNum == 1);
        Utils.SetButtonLocked(_plusBtn, BuyNum >= MaxNum);
    }, ButtonDelay);
}
