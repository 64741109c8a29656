/*
 * Lists in a window what brings medals, with one row for each entry of ExpConfigData. The rows are
 * made at the first opening and kept, while the container grows in again each time the window is
 * enabled.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>Which slots of the wheel bring medals.</summary>
public sealed class UIPassEventIntroduce : UIWin
{
    private const float AppearSeconds = 0.2f;

    [Child("Container/Rows/Item")] private Template _itemTemplate = null!;
    [Child("Back")] private Button _backMaskBtn = null!;
    [Child("Container")] private Node _containerTrans = null!;
    [Child("Container/Rows")] private Node _rows = null!;

    private readonly List<PassEventIntroduceItem> _itemList = [];

    protected override void OnAwake()
    {
        base.OnAwake();
        _backMaskBtn.OnClick += CloseWithoutParam;
    }

    protected override void OnWinEnable()
    {
        // A tween still running would go on changing the scale, so it is killed before the reset
        // to 0.
        Tween.KillOf(_containerTrans);
        _containerTrans.Scale = 0;
        _containerTrans.ScaleTo(1, AppearSeconds, Ease.OutBack);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Rows from an earlier opening are still there; making them again would double them.
        if (_itemList.Count > 0)
            return;
        foreach (var row in PassMgr.Instance.Data.ExpConfigData)
        {
            var item = _itemTemplate.Create<PassEventIntroduceItem>(_rows);
            item.SetItem(JsonUtils.GetString(row, "name"), JsonUtils.GetInt(row, "num"));
            _itemList.Add(item);
        }
    }
}

/// <summary>
/// One row of that window; a single name gives both its picture and its text.
/// </summary>
public sealed class PassEventIntroduceItem : Component
{
    private const string IconPrefix = "ManorCardIcon";

    [Child("Icon")] private Image _typeIconImage = null!;
    [Child("Text")] private Text _descriptionText = null!;
    [Child("Num")] private Text _scoreNumText = null!;

    /// <param name="eventType">The name of its picture.</param>
    public void SetItem(string eventType, int num)
    {
        Node.SetActive(true);
        _typeIconImage.Sprite = GlobalAssets.GetSprite(Global.Assets.CommonAtlas, eventType);
        _typeIconImage.SetNativeSize();
        _typeIconImage.Node.Scale = 1;
        // What is left of the name without the prefix ends the text key: ManorCardIconX leads to
        // UIPass.Event.X. A name without the prefix goes in whole.
        _descriptionText.Content = Language.GetText("UIPass.Event." + eventType.Replace(IconPrefix, ""));
        _scoreNumText.Content = num.ToString(CultureInfo.InvariantCulture);
    }
}
