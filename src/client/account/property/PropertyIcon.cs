namespace Snoutkin.Client;

/// <summary>Puts a property's icon on an image by itself.</summary>
public sealed class PropertyIcon : Component
{
    [FromTemplate] private string _propertyKey = "";
    [FromTemplate] private int _subKey;
    [FromTemplate] private Image _propertyImage = null!;

    protected override void Start() => StartRoutine(PropertyUtils.SetPropertyIcon(_propertyImage, _propertyKey, _subKey));
}
