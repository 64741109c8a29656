/*
 * Fills and switches three tabs, frames, heads and flags, and runs the button that puts a frame
 * on. Awake builds the heads and flags once and hides them; OnTabChanged then shows one tab's
 * content and hides that of the last one. Selections travel as SelectedItemEvent: this view
 * listens for frames to set status, and OnAction reads it when the button is pressed. A frame
 * change goes to the server from here, while a new name is only announced as an event.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>What the action button would do with the chosen frame.</summary>
public enum FrameStatus { None = 0, Using = 1, Use = 2, Locked = 3 }

/// <summary>
/// Where players choose a frame, a picture and a flag. Guests also choose their picture and name; others bring theirs
/// along from the account they have linked.
/// </summary>
public sealed class EditInfoView : Component
{
    private const int FrameTab = 0;
    private const int HeadTab = 1;
    private const int FlagTab = 2;

    /// <summary>The room that the name's row leaves to the lists when it is missing.</summary>
    private const float NameRowHeight = 90;

    /// <summary>
    /// Item counts for the tabs that have lists, indexed by tab - 1: 16 heads and 25 flags. The
    /// frame tab has no entry, so CreateItems must not be called for it.
    /// </summary>
    private static readonly int[] _countArr = [16, 25];
    private static readonly Vec2 SizeWithoutName = (600, 440);

    [Child("Tabs")] private TabGroup _tabGroup = null!;
    [Child("NameRow")] private Node _inputContainer = null!;
    [Child("NameRow/Input")] private InputField _nameInputField = null!;
    [Child("Items")] private Node _itemContainerTrans = null!;
    [Child("Items/Scroll")] private ScrollView _scrollRect = null!;
    [Child("Items/Scroll/Heads")] private Node _heads = null!;
    [Child("Items/Scroll/Flags")] private Node _flags = null!;
    [Child("Items/Frames")] private PicFrameView _picFrameView = null!;
    [Child("Items/Frames/Action")] private Button _editBtn = null!;
    [Child("Items/Frames/Action/Text")] private Text _editText = null!;
    [Child("Head")] private Template _headItem = null!;
    [Child("Flag")] private Template _flagItem = null!;

    private readonly Dictionary<int, List<SelectedBaseItem>> _itemDict = [];
    private int _selectedIdx;
    private int _picFrameId;
    private FrameStatus status = FrameStatus.Using;

    private Node? ContentOf(int tab) => tab switch { HeadTab => _heads, FlagTab => _flags, _ => null };

    protected override void Awake()
    {
        CreateItems(HeadTab, _headItem, Global.UserData.HeadDefaultId);
        // Flag ids start at 1 and item indexes at 0: FlagId 3 marks item 2, and a FlagId of 0
        // gives -1, which marks nothing.
        CreateItems(FlagTab, _flagItem, Global.UserData.FlagId - 1);
        _picFrameView.Node.SetActive(false);
        _tabGroup.onChanged = OnTabChanged;
        _nameInputField.OnEndEdit += static name => EventCenter.Invoke(EventNames.UserNameChangeEvent, name);
        _editBtn.OnClick += OnAction;
        StartRoutine(OpenFirstTab());
        this.Hear(EventNames.SelectedItemEvent, OnItemSelected);
    }

    private void CreateItems(int tab, Template template, int selected)
    {
        var content = ContentOf(tab)!;
        _itemDict[tab] = [];
        for (int i = 0; i < _countArr[tab - 1]; i++)
        {
            var item = template.Create<SelectedBaseItem>(content);
            item.SetData(i);
            item.IsSelected = i == selected;
            _itemDict[tab].Add(item);
        }
        content.SetActive(false);
    }

    private IEnumerator OpenFirstTab()
    {
        yield return null;
        if (!Global.IsGuest)
        {
            _tabGroup.Buttons[HeadTab].Node.SetActive(false);
            _inputContainer.SetActive(false);
            _itemContainerTrans.AnchoredPosition += (0, NameRowHeight);
            _scrollRect.Node.SetSize(SizeWithoutName);
        }
        _tabGroup.SelectedIndex = _selectedIdx;
    }

    protected override void OnDisable() => _nameInputField.Content = "";

    private void OnTabChanged(int tab)
    {
        Utils.SetGreyStatusRecursively(_editBtn.Node, colorful: true);
        // The tab being left is still in _selectedIdx here, so its content must be hidden before
        // the index is overwritten. The frame tab has no content node and is switched through
        // _picFrameView.
        ContentOf(_selectedIdx)?.SetActive(false);
        _selectedIdx = tab;
        _picFrameView.Node.SetActive(tab == FrameTab);
        _scrollRect.Node.SetActive(tab != FrameTab);
        _editText.Content = Language.GetText("UserProfile.EditPanel.Done");
        if (ContentOf(tab) is not { } content)
            return;
        content.SetActive(true);
        _scrollRect.Content = content;
    }

    private void OnItemSelected(object? args)
    {
        if (args is not SelectedItemData { ItemType: WidgetItemType.PicFrame } item)
            return;
        _picFrameId = item.ItemIdx;
        // A frame that the manager does not know leaves status as it was. The check for the worn
        // frame comes after this one because it must win over Use and Locked.
        if (UserInfoMgr.Instance.GetPicFrameInfo(_picFrameId) is { } frame)
            status = frame.IsUnLocked ? FrameStatus.Use : FrameStatus.Locked;
        if (_picFrameId == Global.UserData.PicFrameId)
            status = FrameStatus.Using;
        // The enum name becomes part of the text key, for example AvatarFrameView.Edit.Btn.Locked,
        // so renaming a member of FrameStatus also changes the key.
        _editText.Content = Language.GetText("AvatarFrameView.Edit.Btn." + status);
        Utils.SetGreyStatusRecursively(_editBtn.Node, status != FrameStatus.Locked);
    }

    private void OnAction()
    {
        if (_selectedIdx != FrameTab)
            return;
        switch (status)
        {
            case FrameStatus.Locked:
                TopTip.Show(Language.GetText("AvatarFrameView.Edit.Use.Tips2"));
                break;
            case FrameStatus.Using:
                TopTip.Show(Language.GetText("AvatarFrameView.Edit.Use.Tips1"));
                break;
            case FrameStatus.Use when _picFrameId != Global.UserData.PicFrameId && UserInfoMgr.Instance.IsOwnPicFrame(_picFrameId):
                // Copied because _picFrameId follows each new selection and may name another frame
                // by the time the answer comes.
                int id = _picFrameId;
                CoroutineProxy.Start(UserInfoMgr.RequestChangePicFrame(id, success => OnFrameChanged(success, id)));
                break;
        }
    }

    private void OnFrameChanged(bool success, int id)
    {
        if (!success)
            return;
        // Select raises an event that this view hears itself, and OnItemSelected then overwrites
        // _picFrameId. If frame 5 was asked for and 7 tapped meanwhile, 7 is kept here, 5 is
        // announced as worn, and 7 is selected again.
        int chosen = _picFrameId;
        // Must be set before Select, since the listeners compare the selected frame with
        // PicFrameId to see that it is now worn.
        Global.UserData.PicFrameId = id;
        Select(id);
        // Another one, while the answer was on its way.
        if (chosen != id)
            Select(chosen);
    }

    private static void Select(int frame) => EventCenter.Invoke(EventNames.SelectedItemEvent, new SelectedItemData(WidgetItemType.PicFrame, frame));
}
