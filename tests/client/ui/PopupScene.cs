/*
 * Fills the Popup template with fixed missions and medals and writes down every heard click, so
 * that a test can play with a whole window. Awake connects tabs and buttons, draws the points,
 * picks the first tab and lets the popup drop in. Picking a tab calls Open, which empties the list
 * and has AddRow build the new rows. The tab handler must be set before the first tab is picked,
 * or the list would start empty.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>A popup full of life: data in rows, tabs, buttons, and its way in.</summary>
public sealed class PopupScene : Component
{
    private sealed record Mission(string Icon, string Title, int Done, int Goal, string PrizeIcon, string Prize, string Action);
    /// <summary>
    /// Share is the medal's place along the points bar from 0 to 1: .5 stands in the middle.
    /// </summary>
    private sealed record Medal(float Share, string Icon, string Points, bool IsTaken);

    private static readonly Mission[] Missions =
    [
        new("energy", "Spin 20 times", 20, 20, "coin", "25,000", "Claim"),
        new("cannon", "Attack 5 islands", 3, 5, "diamond", "15", "Go"),
        new("card-box", "Open a card box", 0, 1, "energy", "10", "Buy"),
        new("heart", "Help 3 clan friends", 3, 3, "star", "2", "Done"),
        new("bomb", "Destroy 2 towers", 1, 2, "coin", "80,000", "Go"),
        new("crown", "Win a raid", 0, 1, "ticket", "1", "Go"),
        new("paw", "Feed your pet", 0, 3, "energy", "25", "Go"),
    ];

    private static readonly Medal[] Medals = [new(.2034f, "gift", "20", true), new(.5f, "card", "50", true), new(.9563f, "chest", "100", false)];

    // A drop that swings a little before it rests.
    private static readonly Curve Drop = Curve.Through((0, 0), (.12f, .01f), (.24f, -.03f), (.3592f, 0), (1, 1));

    /// <summary>
    /// These fields are filled from the template by path, which must have happened before Awake
    /// uses them; a path that no longer fits the template breaks the scene.
    /// </summary>
    [Child("Popup")] private Node _popup = null!;
    [Child("Popup/Missions/Content/Tabs")] private Node _tabs = null!;
    [Child("Popup/Missions/Content/List")] private ScrollView _list = null!;
    [Child("Popup/Missions/Content/List/Row")] private Template _row = null!;
    [Child("Popup/Missions/Content/Points")] private Node _points = null!;
    [Child("Popup/Missions/Content/Medal")] private Template _medal = null!;
    [FromTemplate] private Sprite _rowDone = null!;
    [FromTemplate] private Sprite _medalDone = null!;

    /// <summary>
    /// Grows with each click, a space after each entry, for example "Claim:Spin 20 times
    /// CloseButton ".
    /// </summary>
    public string Heard { get; private set; } = "";

    protected override void Awake()
    {
        var tabs = _tabs.Get<TabGroup>()!;
        tabs.onChanged = index => Open(tabs.Buttons[index].Node.Name);
        // Leaves out buttons two levels below the tabs node, which report through onChanged. The
        // rows' buttons do not exist yet; AddRow connects those.
        foreach (var button in _popup.GetAllInChildren<Button>().Where(b => b.Node.Parent?.Parent != _tabs))
            button.OnClick += () => Heard += button.Node.Name + " ";
        ShowPoints(.64f);
        tabs.SelectedIndex = 0;
        // p runs from 1 to 0, so the popup starts one full height up, where Drop is 1. At p = .24
        // it is 3 % of its height below its place, and at 0 it rests. The curve does the easing,
        // hence Linear.
        Tween.Value(1, 0, .56f, p => _popup.AnchoredPosition = (0, Drop.At(p) * _popup.Height), Ease.Linear, this);
    }

    private void Open(string name)
    {
        if (name == "Weekly")
            _tabs.Find("Mark")!.SetActive(false);
        _list.Content!.DestroyChildren();
        // Any tab but "Daily" gets the last two missions, "Win a raid" and "Feed your pet".
        foreach (var mission in name == "Daily" ? Missions : Missions[^2..])
            AddRow(mission);
        // 1 is the top of the list; set after the rows are in, so that a new tab does not keep the
        // old scroll position.
        _list.VerticalNormalizedPosition = 1;
    }

    private void AddRow(Mission mission)
    {
        var row = _row.Create(_list.Content);
        bool isDone = mission.Action == "Done";
        if (isDone)
            row.Get<Image>()!.Sprite = _rowDone;
        row.Find("Well/Icon")!.Get<Image>()!.Sprite = Icon(mission.Icon);
        row.Find("Title")!.Get<Text>()!.Content = mission.Title;
        row.Find("Coin")!.Get<Image>()!.Sprite = Icon(mission.PrizeIcon);
        row.Find("Prize")!.Get<Text>()!.Content = mission.Prize;
        row.Find("Bar/Text")!.Get<Text>()!.Content = $"{mission.Done}/{mission.Goal}";
        var fill = row.Find("Bar/Fill")!.Get<UIFillSlicedImage>()!;
        // Without the cast, 3 / 5 would be a division of whole numbers and give 0 instead of .6.
        fill.sliceFillAmount = mission.Done / (float)mission.Goal;
        // Depends on the numbers and not on the action: "Spin 20 times" at 20/20 turns green
        // though its prize is still to be claimed.
        if (mission.Done == mission.Goal)
            fill.Sprite = AssetPaths.Find<Sprite>("Assets/Common/Kit/FillGreen");
        // The row template holds a node for each of the four actions, and just the one that fits
        // the mission stays on.
        foreach (string action in new[] { "Claim", "Go", "Buy", "Done" })
            row.Find(action)!.SetActive(action == mission.Action);
        foreach (var button in row.GetAllInChildren<Button>())
            button.OnClick += () => Heard += $"{button.Node.Name}:{mission.Title} ";
    }

    private void ShowPoints(float share)
    {
        _points.Find("Fill")!.Get<UIFillSlicedImage>()!.sliceFillAmount = share;
        foreach (var medal in Medals)
        {
            var node = _medal.Create(_points);
            (node.AnchorMin, node.AnchorMax) = ((medal.Share, .5f), (medal.Share, .5f));
            node.Find("Icon")!.Get<Image>()!.Sprite = Icon(medal.Icon);
            node.Find("Text")!.Get<Text>()!.Content = medal.Points;
            node.Find("Done")!.SetActive(medal.IsTaken);
            if (medal.IsTaken)
                node.Get<Image>()!.Sprite = _medalDone;
        }
    }

    private static Sprite? Icon(string name) => AssetPaths.Find<Sprite>($"Art/icons/{name}");
}
