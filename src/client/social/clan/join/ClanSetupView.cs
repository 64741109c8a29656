/*
 * Lets the player choose a badge, a joining rule and a number of stars, which the owner reads from
 * Icon, JoinOption and Star. Show puts in the starting values and needs the rule texts that Awake
 * loads. The arrows step through rules and stars by index and wrap at both ends, while a badge
 * clicked in the picker comes back through SelectedClanIconEvent. Nothing is sent from here.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>A clan's badge, who may join it, and the stars it asks for.</summary>
public sealed class ClanSetupView : Component
{
    private const int ClanIconCount = 29;

    [Child("Icon/Picture")] private Image _clanIcon = null!;
    [Child("Icon")] private Button _selectBtn = null!;
    [Child("Picker")] private Node _clanSelectedView = null!;
    [Child("Picker/Mask")] private Button _clanSelectBtn = null!;
    [Child("Picker/Board/Icons")] private Node _clanSelectContent = null!;
    [Child("Picker/Badge")] private Template _clanIconPrefab = null!;
    [Child("Audit/Left")] private Button _auditLeftBtn = null!;
    [Child("Audit/Right")] private Button _auditRightBtn = null!;
    [Child("Audit/Field/Text")] private Text _auditText = null!;
    [Child("Star/Left")] private Button _starLeftBtn = null!;
    [Child("Star/Right")] private Button _starRightBtn = null!;
    [Child("Star/Field/Text")] private Text _starText = null!;

    private string[] _auditStr = [];
    private IReadOnlyList<int> _starConfig = [0, 50, 100, 200, 300, 400, 500, 1000];
    private int _auditIdx, _starIdx;

    public int Icon { get; private set; } = 1;
    /// <summary>
    /// Options count from 1 and the index from 0, so index 0 is option 1; Show takes the 1 off
    /// again.
    /// </summary>
    public int JoinOption => _auditIdx + 1;
    public int Star => _starConfig[_starIdx];

    protected override void Awake()
    {
        _auditStr = Language.GetArray("Clan.Create.JoinOption", 1);
        _selectBtn.OnClick += TogglePicker;
        _clanSelectBtn.OnClick += TogglePicker;
        _auditLeftBtn.OnClick += () => SetAudit(_auditIdx - 1);
        _auditRightBtn.OnClick += () => SetAudit(_auditIdx + 1);
        _starLeftBtn.OnClick += () => SetStar(_starIdx - 1);
        _starRightBtn.OnClick += () => SetStar(_starIdx + 1);
        // Badge ids start at 1, so the loop runs from 1 to 29 inclusive.
        for (int id = 1; id <= ClanIconCount; id++)
            _clanIconPrefab.Create<ClanIconItem>(_clanSelectContent).SetData(id);
        _clanSelectedView.SetActive(false);
        this.Hear(EventNames.SelectedClanIconEvent, OnIconSelected);
    }
    /// <param name="steps">The stars that can be asked for; none for the usual ones.</param>
    public void Show(int icon, int joinOption, int star, IReadOnlyList<int>? steps = null)
    {
        // This must come before SetStar, which looks up its index in the list; null or an empty
        // list keeps the present one.
        if (steps is { Count: > 0 })
            _starConfig = steps;
        ShowIcon(icon);
        // With three texts, option 0 becomes index 0 and option 9 becomes index 2. At least one
        // text is needed, as Clamp throws when its upper bound is below 1.
        SetAudit(Math.Clamp(joinOption, 1, _auditStr.Length) - 1);
        // IndexOf gives -1 for a number that is not a step, and Max turns that into the first
        // step.
        SetStar(Math.Max(0, _starConfig.ToList().IndexOf(star)));
    }

    private void TogglePicker() => _clanSelectedView.SetActive(!_clanSelectedView.ActiveSelf);

    private void OnIconSelected(object? id)
    {
        if (id is not int icon)
            return;
        ShowIcon(icon);
        TogglePicker();
    }

    private void ShowIcon(int icon)
    {
        Icon = icon;
        _clanIcon.Sprite = UserInfoPanel.ClanIcon(icon);
    }

    /// <summary>
    /// Adding count keeps the remainder from going negative: of 8 steps, -1 gives 7 % 8 = 7 and 8
    /// gives 16 % 8 = 0.
    /// </summary>
    private static int Around(int index, int count) => (index + count) % count;

    private void SetAudit(int index)
    {
        _auditIdx = Around(index, _auditStr.Length);
        _auditText.Content = _auditStr[_auditIdx];
    }

    private void SetStar(int index)
    {
        _starIdx = Around(index, _starConfig.Count);
        _starText.Content = Star.ToString(CultureInfo.InvariantCulture);
    }
}
