/*
 * Loads the two tables of server commands, turns the open groups into buttons and sends the chosen
 * command. A tap on a group's button sets maincmd and opens its commands; CommitCMD then sends
 * maincmd and subcmd with the players and the parameter, or runs a client command instead.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

// The management tool: its tables say which commands the game server takes.
public sealed partial class TestTool
{
    private ManageToolGroupConfigAry? MT_GroupAry;
    private ManageToolSubConfigAry? MT_SubAry;

    /// <summary>
    /// Requests just the missing table, so when one fails the next OnOpen asks for that one alone.
    /// </summary>
    private IEnumerator LoadTables()
    {
        var center = ConfigCenterMgr.Instance;
        if (MT_GroupAry == null)
            yield return center.RequestConfig<ManageToolGroupConfigAry>(ConfigKeys.ManageToolGroupConfig, table => MT_GroupAry = table);
        if (MT_SubAry == null)
            yield return center.RequestConfig<ManageToolSubConfigAry>(ConfigKeys.ManageToolCMDConfig, table => MT_SubAry = table);
        if (MT_GroupAry != null && MT_SubAry != null)
            BuildGroups();
    }

    private void BuildGroups()
    {
        // OnOpen comes here at each opening once the tables are there; the filled list keeps the
        // buttons from being made twice.
        if (listData.Count > 0)
            return;
        foreach (var group in MT_GroupAry!.Ary.Where(static g => g.Open))
        {
            var commands = MT_SubAry!.Ary.Where(s => s.Cmd == group.Cmd)
                .Select(static s => new ListData(s.SubCmd, s.Name, s.Open, s.ParamTips, [])).ToList();
            listData.Add(new ListData(group.Cmd, group.Name, true, "", commands));
            AddButton(group.Cmd.ToString(CultureInfo.InvariantCulture), group.Name);
        }
    }

    private void AddButton(string cmd, string name)
    {
        var item = but.Create(layout);
        item.Name = cmd;
        item.Find("txt")!.Get<Text>()!.Content = name;
        item.Get<Button>()!.OnClick = () =>
        {
            // OnItemClick finds the group by maincmd, so this must be set first.
            maincmd = cmd;
            OnItemClick();
        };
    }

    public void CommitCMD()
    {
        string players = uids.Content.Trim(), parameter = param.Content.Trim();
        // The players are checked first, so client commands need an entry here too. Without
        // accPreLogin a server command isn't sent.
        if (players.Length == 0)
            result.Content = "Uid不许为空";
        else if (curData.cmd == clientToolMainCmd)
            clientToolSubData[dropdown.Value].callback(parameter);
        else if (GameManager.Instance.accPreLogin != null)
            StartRoutine(SendCommand(players, parameter));
    }

    /// <summary>
    /// int.Parse fails on an empty subcmd. Choose leaves it empty for a group without commands, and
    /// for such a group ShowCommands turns the commit button off.
    /// </summary>
    private IEnumerator SendCommand(string players, string parameter)
    {
        var request = new ManageToolReq
        {
            ModCmd = int.Parse(maincmd, CultureInfo.InvariantCulture),
            ActCmd = int.Parse(subcmd, CultureInfo.InvariantCulture),
            Uids = players,
            Params = parameter,
        };
        return GameSocket.Ask<ManageToolRsp>(CMD.GameManageToolReq, request, reply => result.Content = reply != null ? "操作成功！" : "操作失败！", isTold: false);
    }
}
