using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>What the guides say, how their mask looks, the steps of the novice guide, and the players who appear in it.</summary>
public sealed class GuideConfig : ObjectSingleton<GuideConfig>
{
    private const string Folder = "GuideConfig/", DialogConfigFileName = "dialogConfig", GuideConfigFileName = "newbieGuide", TargetConfigFileName = "targetConfig";
    private const int cashkingMoney = 187000, CashkingRole = 2;

    private readonly Dictionary<int, DialogConfigItem> _dialogConfigs = [];
    private readonly Dictionary<GuideTargetID, TargetConfigItem> _targetConfigs = [];
    private JToken[]? guideInfos;

    /// <summary>What the server told about the other players; none after a failure.</summary>
    public JToken? rolesData { get; private set; }

    /// <summary>At the start of every game, before its scene.</summary>
    public IEnumerator InitData()
    {
        InitDialogConfig();
        InitTargetConfig();
        yield return InitGuideConfig();
    }

    public void InitDialogConfig()
    {
        if (_dialogConfigs.Count == 0 && Read(DialogConfigFileName, "DialogConfig Data is Null") is { } json)
            ParseDialogConfig(json);
    }

    public void InitTargetConfig()
    {
        if (_targetConfigs.Count == 0 && Read(TargetConfigFileName, "TargetConfig Data is Null") is { } json)
            ParseTargetConfig(json);
    }

    /// <summary>The first item of a number counts.</summary>
    public void ParseDialogConfig(JToken json)
    {
        _dialogConfigs.Clear();
        foreach (var entry in JsonUtils.GetArray(json, "dialog"))
        {
            var item = new DialogConfigItem();
            item.ParseData(entry);
            _dialogConfigs.TryAdd(item.Id, item);
        }
    }

    public void ParseTargetConfig(JToken json)
    {
        _targetConfigs.Clear();
        foreach (var entry in JsonUtils.GetArray(json, "target"))
        {
            var item = new TargetConfigItem();
            item.ParseData(entry);
            _targetConfigs.TryAdd(item.TargetID, item);
        }
    }

    /// <summary>For newcomers alone: the steps, the other players, and where this player left off.</summary>
    private IEnumerator InitGuideConfig()
    {
        if (!Global.IsNoviceGuide())
            yield break;
        NoviceGuideMgr.Instance.RestoreGuideProgress();
        if (Global.IsNoviceGuide())
            yield return GetRoles();
    }

    private IEnumerator GetRoles()
    {
        yield return HTTP.Ask("guideV2/getRoles", [], (_, reply) => rolesData = reply);
        if (JsonUtils.GetRequestRet(rolesData) != 0 || Global.UserData.WheelInfoData.CashkingData is not { } king)
            yield break;
        if (JsonUtils.GetArray(JsonUtils.GetJson(rolesData, "data"), "roles").ElementAtOrDefault(CashkingRole) is { } role)
        {
            (king.Name, king.HeadUrl) = (JsonUtils.GetString(role, "name"), JsonUtils.GetString(role, "fbpic"));
            (king.HeadDefaultId, king.PicFrameId) = (ToNumber(role, "cur_pic"), ToNumber(role, "picFrameId"));
        }
        king.Money = cashkingMoney;
    }

    private static int ToNumber(JToken role, string key) => int.TryParse(JsonUtils.GetString(role, key), out int number) ? number : 0;

    /// <summary>Read once. A missing file is told once, and there are no steps.</summary>
    public JToken[] GetGuideInfos() => guideInfos ??= JsonUtils.GetArray(Read(GuideConfigFileName, "GuideConfig Data is Null"), "data");

    public DialogConfigItem? GetDialogConfigItem(int id) => _dialogConfigs.GetValueOrDefault(id);
    public TargetConfigItem? GetTargetConfigItem(GuideTargetID id) => _targetConfigs.GetValueOrDefault(id);

    private static JToken? Read(string fileName, string complaint)
    {
        var json = ReadJsonData(fileName);
        if (json == null)
            Debug.LogError(complaint);
        return json;
    }

    public static JToken? ReadJsonData(string fileName) => JsonUtils.Parse(BuiltInText.Read(Folder + Path.GetFileNameWithoutExtension(fileName)));
}
