/*
 * Holds how the mask's hole for one guide target is sized and moved, filled either by the
 * constructor or by ParseData from one JSON entry. GuideTarget copies scale, offset and mask flag
 * when it is created, so a later ParseData does not reach a target that already exists.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Shapes the hole that the mask cuts around a control.</summary>
public sealed class TargetConfigItem
{
    public TargetConfigItem() { }

    /// <summary>
    /// Offsets stay 0 here and both flags keep their initial true.
    /// </summary>
    public TargetConfigItem(GuideTargetID targetId, float scaleX, float scaleY) => (TargetID, ScaleX, ScaleY) = (targetId, scaleX, scaleY);

    public GuideTargetID TargetID { get; private set; }

    /// <summary>For the people who write the file.</summary>
    public string TargetWin { get; private set; } = "";
    public string Desc { get; private set; } = "";

    public bool MaskImageType { get; private set; } = true;
    public float ScaleX { get; private set; }
    public float ScaleY { get; private set; }
    public float OffsetX { get; private set; }
    public float OffsetY { get; private set; }
    public bool IsNeedWin { get; private set; } = true;

    /// <summary>Told by the control itself.</summary>
    public GuideTargetType targetType;

    public void ParseData(JToken json)
    {
        TargetID = (GuideTargetID)JsonUtils.GetInt(json, "targetid");
        TargetWin = JsonUtils.GetString(json, "targetwin");
        Desc = JsonUtils.GetString(json, "desc");
        // Only 1 means yes; another number gives false, even over the initial true.
        MaskImageType = JsonUtils.GetInt(json, "maskImageType") == 1;
        (ScaleX, ScaleY) = (JsonUtils.GetFloat(json, "scaleX"), JsonUtils.GetFloat(json, "scaleY"));
        (OffsetX, OffsetY) = (JsonUtils.GetFloat(json, "offsetX"), JsonUtils.GetFloat(json, "offsetY"));
        IsNeedWin = JsonUtils.GetInt(json, "iswin") == 1;
    }
}
