/*
 * Tries the small parts with which a player chooses something: tabs, cells, checks, toggles and
 * bubbles, and the state that a shown object holds. Most of them come from the template "Choices",
 * which the constructor shows anew for each test. Taps go through the screen, while setters are
 * called directly, so that it can be seen which of them tell their callback.
 */
using System.Reflection;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class ChoiceTests : PictureTest
{
    private readonly Node _scene;
    private readonly TabGroup _tabs;
    private readonly List<int> _opened = [];

    /// <summary>
    /// The template refers to ChoiceCell, which lives in this assembly, so its type must be known
    /// before the constructor shows the template.
    /// </summary>
    static ChoiceTests() => ComponentTypes.Register(Assembly.GetExecutingAssembly(), typeof(ChoiceTests).Namespace!);

    public ChoiceTests()
    {
        _scene = ShowTemplate("Choices");
        _tabs = _scene.GetInChildren<TabGroup>()!;
        _tabs.onChanged = _opened.Add;
    }

    /// <summary>
    /// One sign for each tab: "O" is open, "." is closed, and "?" shows neither picture, which
    /// would be wrong. ".O." means that the second of three is open.
    /// </summary>
    private string Looks => string.Concat(_tabs.Buttons.Select(t => t.selectedImage.Node.IsActive ? "O" : t.button.Node.IsActive ? "." : "?"));

    [Fact]
    public void OneTabIsOpen()
    {
        Assert.Equal("...", Looks);
        _tabs.SelectedIndex = 0;
        _tabs.Buttons[1].SetRedIconStatus(true);
        _tabs.Buttons[2].SetRedIconStatus(true);
        _scene.FindDeep("One")!.Get<ChoiceCell>()!.SetData(0);
        _scene.FindDeep("Two")!.Get<ChoiceCell>()!.SetData(1);
        Tap("Two");
        _scene.GetInChildren<TapShowItem>()!.Show();
        Seconds(.5f);
        SavePicture("choices");

        Tap("Second");
        // Opening a tab clears its own red mark, while the mark on the third stays.
        Assert.Equal((".O.", true), (Looks, Sees("Third/RedMark")));
        Assert.False(Sees("Second/RedMark"));
        // There are tabs 0 to 2, so 3 is out of range and isn't told. -1 closes them all and is
        // told, which makes three calls: 0, 1, -1.
        _tabs.SelectedIndex = 3;
        _tabs.SelectedIndex = -1;
        Assert.Equal(("...", 3), (Looks, _opened.Count));

        // The tabs behind the removed one move up, so a tap on "Third" now tells 1 and not 2.
        _tabs.RemoveButton(0);
        Tap("Third");
        Assert.Equal([0, 1, -1, 1], _opened);
        Assert.Equal(".O", Looks);
        _tabs.CleanAllData();
        // Clearing sets the index to -1 without telling anybody: there are still four calls.
        Assert.Equal((0, -1, 4), (_tabs.ButtonCount, _tabs.SelectedIndex, _opened.Count));
        Assert.Empty(Failures);
    }

    [Fact]
    public void AChoiceIsToldToAllItems()
    {
        string[] names = ["One", "Two", "Three"];
        var cells = names.Select(n => _scene.FindDeep(n)!.Get<ChoiceCell>()!).ToArray();
        for (int i = 0; i < cells.Length; i++)
            cells[i].SetData(i);
        Tap("Two");
        Assert.Equal([false, true, false], cells.Select(c => c.IsSelected));
        Tap("Three");
        Assert.Equal([false, false, true], cells.Select(c => c.IsSelected));
    }

    [Fact]
    public void ChecksTellTheirCallbackAndQuietOnesDoNot()
    {
        var heard = new List<bool>();
        var check = _scene.GetInChildren<UICheckButton>()!;
        check.SetValueChangeCallback(heard.Add);
        Tap("Do not ask again");
        Tap("CheckButton");
        // Setting it from code is quiet: the box is checked again, but just the two taps were
        // heard, true and then false.
        check.SetCheckBtnStatus(true);
        Assert.True(check.IsChecked && Sees("CheckButton/Mark"));
        Assert.Equal([true, false], heard);

        var toggle = _scene.GetInChildren<ImageToggle>()!;
        toggle.onValueChanged += heard.Add;
        // Unlike the check button, the toggle also tells what is set from code, even a value that
        // it already has. That is the second true in the list.
        toggle.IsSelected = toggle.IsSelected;
        toggle.IsSelected = false;
        Assert.Equal([true, false, true, false], heard);
        Assert.Equal("lock", toggle.Get<Image>()!.Sprite!.Name);
    }

    [Fact]
    public void ABubbleGoesAtATapOrByItself()
    {
        var bubble = _scene.GetInChildren<TapShowItem>()!;
        int shown = 0, tapped = 0;
        bubble.Show(null, () => shown++);
        Seconds(.2f);
        Tap("Gift");                                // still growing: it stays
        // The bubble is already up, so this call is ignored as a whole: shown stays 1 instead of
        // gaining ten, and the tap below doesn't reach its callback.
        bubble.Show(() => tapped++, () => shown += 10);
        Seconds(.4f);
        Assert.Equal((true, 1), (bubble.IsShowing(), shown));
        Tap("Gift");
        Seconds(.5f);
        Assert.Equal((false, false, 0), (bubble.IsShowing(), bubble.Node.ActiveSelf, tapped));

        bubble.Show(() => tapped++);
        Seconds(1);
        Tap("Gift");
        // With a callback for taps the bubble is still there right after the tap. It goes by
        // itself in the next three seconds.
        Assert.True(tapped > 0 && bubble.IsShowing());
        Seconds(3);
        Assert.False(bubble.IsShowing());
    }

    [Fact]
    public void AShownObjectHoldsItsStateAndSeveralShareIt()
    {
        var states = new Node("Session", Stage.Root).Add<GameStateMgr>();
        Frame();
        states.ContentEnabled.SetValue(true, GameStateChannel.Game);
        states.UnderPopupEnabled.SetValue(true, GameStateChannel.Game);
        states.InputEnabled.SetValue(false, GameStateChannel.Game);
        states.InputEnabled.SetValue(true, GameStateChannel.Game);
        var holders = new[] { NewNode(), NewNode() };
        foreach (var holder in holders)
        {
            // The component takes hold of its state when it is enabled, so it is added while the
            // holder is off. The private name is set first, and only then is the holder switched
            // on.
            holder.SetActive(false);
            var keep = holder.Add<KeepStateOnEnable>();
            typeof(KeepStateOnEnable).GetField("_stateName", BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(keep, StateName.ContentEnabled);
            holder.SetActive(true);
        }
        Assert.False(states.ContentEnabled);
        holders[0].SetActive(false);
        // One of two holders is gone and the other still keeps the state down. Destroying the last
        // one lets go as well, which shows after a frame.
        Assert.False(states.ContentEnabled);
        holders[1].Destroy();
        Frame();
        Assert.True(states.ContentEnabled);
    }
}

/// <summary>Knows that it is chosen when its own number is told.</summary>
public sealed class ChoiceCell : SelectedBaseItem
{
    public override void SetData(int index) => _itemIdx = index;
    /// <summary>
    /// Without data the comparison is with null, which equals no number, so the cell isn't chosen.
    /// </summary>
    public override void UpdateStatus(SelectedItemData? data) => IsSelected = data?.ItemIdx == _itemIdx;
}
