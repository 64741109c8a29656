namespace Snoutkin.Client;

/// <summary>The curve of one kind of popup, written beside the record in its template.</summary>
public sealed class PopCurveDic : Component
{
    public PopupType Type { get; set; }
    public Curve Curve { get; set; } = new();
}

/// <summary>Whose curve it is; each family has names of its own.</summary>
public enum CurveFamily { General, ActCollection, Wheel }

public sealed class CurveDic : Component
{
    public CurveFamily Family { get; set; }
    public string Name { get; set; } = "";
    public Curve Curve { get; set; } = new();
}

/// <summary>The named curves of the interface. A missing one is logged and reads 0 everywhere.</summary>
public sealed class CurveRecord : Component
{
    public static Curve GetPopupCurve(PopupType type) => Global.Assets.curves?.FindPopupCurve(type) ?? Missing("No Curve About Pop Type : " + type);
    public static Curve GetCurve(string name) => Get(name, CurveFamily.General);
    public static Curve GetActCollectionCurve(string name) => Get(name, CurveFamily.ActCollection);
    public static Curve GetWheelCurve(string name) => Get(name, CurveFamily.Wheel);

    private static Curve Get(string name, CurveFamily family) =>
        Global.Assets.curves?.FindCurve(name, family) ?? Missing("No Curve Of Name : " + name);

    private static Curve Missing(string message)
    {
        Debug.LogError(message);
        return new Curve();
    }

    public Curve? FindPopupCurve(PopupType type) =>
        Node.Components.OfType<PopCurveDic>().FirstOrDefault(entry => entry.Type == type)?.Curve;

    public Curve? FindCurve(string name, CurveFamily family) =>
        Node.Components.OfType<CurveDic>().FirstOrDefault(entry => entry.Family == family && entry.Name == name)?.Curve;
}
