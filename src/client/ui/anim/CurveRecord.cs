/*
 * Serves the interface's curves, held in lists filled from a template, to callers who know only a
 * name or a popup type. The static getters reach the one record through Global.Assets.curves,
 * search a single list and fall back to Missing, so a caller gets a curve to read and no null.
 */
namespace Snoutkin.Client;

public sealed class PopCurveDic
{
    public PopupType Type;
    public Curve Curve = new();
}

public sealed class CurveDic
{
    public string Name = "";
    public Curve Curve = new();
}

/// <summary>The named curves of the interface. A missing one is logged and reads 0 everywhere.</summary>
public sealed class CurveRecord : Component
{
    [FromTemplate] private List<PopCurveDic> _popCurve = [];
    [FromTemplate] private List<CurveDic> _curves = [];
    [FromTemplate] private List<CurveDic> _actCollectionCurves = [];
    [FromTemplate] private List<CurveDic> _wheelCurves = [];

    /// <summary>
    /// Null while the assets hold no record; the getters then take the same way as for an unknown
    /// name.
    /// </summary>
    private static CurveRecord? Record => Global.Assets.curves;

    public static Curve GetPopupCurve(PopupType type) => Record?.FindPopupCurve(type) ?? Missing("No Curve About Pop Type : " + type);
    public static Curve GetCurve(string name) => Find(name, Record?._curves);
    public static Curve GetActCollectionCurve(string name) => Find(name, Record?._actCollectionCurves);
    public static Curve GetWheelCurve(string name) => Find(name, Record?._wheelCurves);

    public Curve? FindPopupCurve(PopupType type) => _popCurve.Find(entry => entry.Type == type)?.Curve;
    /// <summary>
    /// The name must match exactly, case included, and the first match wins over a later duplicate.
    /// </summary>
    public static Curve? FindCurve(string name, List<CurveDic> curves) => curves.Find(entry => entry.Name == name)?.Curve;

    private static Curve Find(string name, List<CurveDic>? curves) =>
        (curves == null ? null : FindCurve(name, curves)) ?? Missing("No Curve Of Name : " + name);

    private static Curve Missing(string message)
    {
        Debug.LogError(message);
        return new Curve();
    }
}
