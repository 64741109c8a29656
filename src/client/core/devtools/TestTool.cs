/*
 * Moves between three views: the open button, the list of groups and the page of one group's
 * commands. OnOpen shows the groups and loads the server's tables if needed. A group's button
 * leads through ClientToolClick or OnItemClick to ShowCommands, which sets curData, and Choose
 * sets subcmd and the hint. CommitCMD works from curData, maincmd and subcmd, so a group must have
 * been opened before it.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>The testers' panel: commands of this client, and those of the management tool for chosen players.</summary>
public sealed partial class TestTool : Component
{
    /// <summary>
    /// Marks the client's group in curData.cmd, where CommitCMD tells it from the server's groups
    /// by this number.
    /// </summary>
    private const int clientToolMainCmd = -1000;
    private const string ClientToolName = "客户端管理工具";

    [Child("Open")] private readonly Button button = null!;
    [Child("Tester")] private readonly Node tester = null!;
    [Child("Panel")] private readonly Node panel = null!;
    [Child("Panel/Title")] private readonly Text title = null!;
    [Child("Panel/Close")] private readonly Button closeBtn = null!;
    [Child("Panel/Groups")] private readonly Node groups = null!;
    [Child("Panel/Groups/Client")] private readonly Button clientBtn = null!;
    [Child("Panel/Groups/List/Content")] private readonly Node layout = null!;
    [Child("Panel/Groups/Group")] private readonly Template but = null!;
    [Child("Panel/Command")] private readonly Node content = null!;
    [Child("Panel/Command/Uids")] private readonly InputField uids = null!;
    [Child("Panel/Command/Param")] private readonly InputField param = null!;
    [Child("Panel/Command/Tips")] private readonly Text tips = null!;
    [Child("Panel/Command/Result")] private readonly Text result = null!;
    [Child("Panel/Command/Choice")] private readonly ToolDropdown dropdown = null!;
    [Child("Panel/Command/Commit")] private readonly Button commitBtn = null!;

    private readonly List<ListData> listData = [];
    private ListData clientToolData, curData;
    private string maincmd = "", subcmd = "";

    protected override void Awake()
    {
        // Client commands get cmd 0, since the dropdown's index finds their callback.
        clientToolData = new ListData(clientToolMainCmd, ClientToolName, true, "",
            clientToolSubData.ConvertAll(t => new ListData(0, t.subcmd, true, t.tips, [])));
        button.OnClick = OnOpen;
        closeBtn.OnClick = OnClose;
        clientBtn.OnClick = ClientToolClick;
        commitBtn.OnClick = CommitCMD;
        dropdown.OnValueChanged = Choose;
    }

    /// <summary>
    /// A lasting listener survives EventCenter.RemoveAll at a logout; RemoveListener in OnDisable
    /// also takes it off the lasting list.
    /// </summary>
    protected override void OnEnable() => EventCenter.AddLastingListener(EventNames.UpdateGameToolValueEvent, OnToolStatusChange);
    protected override void OnDisable() => EventCenter.RemoveListener(EventNames.UpdateGameToolValueEvent, OnToolStatusChange);

    private void OnToolStatusChange(object? args)
    {
        // Just a boxed true shows the tools: false, null or another type hides them, and the panel
        // closes in each case.
        button.Node.SetActive(args is true);
        tester.SetActive(args is true);
        panel.SetActive(false);
    }

    public void OnOpen()
    {
        button.Node.SetActive(false);
        panel.SetActive(true);
        ShowGroups();
        uids.Content = Global.UserData.Uid.ToString(CultureInfo.InvariantCulture);
        if (MT_GroupAry == null || MT_SubAry == null)
            StartRoutine(LoadTables());
        else
            BuildGroups();
    }

    public void OnClose()
    {
        // Goes back one step: from a command page to the groups, from the groups to the open
        // button.
        if (content.ActiveSelf)
        {
            ShowGroups();
            return;
        }
        panel.SetActive(false);
        button.Node.SetActive(true);
    }

    private void ShowGroups()
    {
        title.Content = "";
        content.SetActive(false);
        groups.SetActive(true);
    }

    private void ShowCommands(ListData group)
    {
        // Comes before Choose, which reads the sublist from curData.
        curData = group;
        title.Content = group.name;
        groups.SetActive(false);
        content.SetActive(true);
        dropdown.SetOptions(group.sublist.ConvertAll(static d => d.name));
        commitBtn.Interactable = group.sublist.Count > 0;
        // SetOptions shows the first option without calling OnValueChanged, so the state for index
        // 0 is set here.
        Choose(0);
    }

    private void Choose(int index)
    {
        // False for index 0 of an empty group; subcmd and the hint are then empty.
        bool isThere = index < curData.sublist.Count;
        subcmd = isThere ? curData.sublist[index].cmd.ToString(CultureInfo.InvariantCulture) : "";
        tips.Content = isThere ? curData.sublist[index].tips : "";
        result.Content = "";
        param.Content = "";
    }

    public void ClientToolClick()
    {
        maincmd = clientToolMainCmd.ToString(CultureInfo.InvariantCulture);
        ShowCommands(clientToolData);
    }

    private void OnItemClick()
    {
        int at = listData.FindIndex(d => d.cmd.ToString(CultureInfo.InvariantCulture) == maincmd);
        if (at >= 0)
            ShowCommands(listData[at]);
    }
}
