using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// One thing that the player has a number of. The screens follow <see cref="Value"/>. To keep a counter still while
/// an animation plays, write <see cref="realValue"/> and call <see cref="ResumeValue"/> when the animation arrives.
/// </summary>
public class UserPropertyData
{
    /// <summary>What the player really has.</summary>
    public long realValue;

    private readonly string _propertyKey;
    private readonly string _changeEventName;
    private JToken? _propertyDetail;

    public UserPropertyData(JToken? json, string key)
    {
        _propertyKey = key;
        // Asking for a property that is not there yet must be possible inside every event.
        if (JsonUtils.GetLong(json, key) is not 0 and var value)
            Value = value;
        _changeEventName = PropertyEvents.GetChangeEventName(key);
    }

    /// <summary>What the screens were told last.</summary>
    public long ValueOnShow { get; set; }

    public virtual long Value
    {
        get => realValue;
        set
        {
            EventCenter.Invoke(EventNames.BeforePropertyChanged, value - realValue);
            realValue = value;
            if (value == ValueOnShow)
                return;
            ValueOnShow = value;
            EventCenter.Invoke(_changeEventName, value);
        }
    }

    public virtual void ResumeValue() => Value = realValue;

    public int ValueInt => unchecked((int)Value);
    public string ValueText => Value.ToString(CultureInfo.InvariantCulture);
    public string ChangeValueEventName => _changeEventName;

    /// <summary>What the server says about the property besides its number.</summary>
    public JToken? PropertyDetail
    {
        get => _propertyDetail;
        set
        {
            _propertyDetail = value;
            CreateDetailObject(value);
        }
    }

    public object? DetailObject { get; private set; }

    public void CreateDetailObject(JToken? detail)
    {
        switch (_propertyKey)
        {
            case PropertyNames.MiniShield:
                DetailObject = new PropertyDetail_MiniShield(detail);
                break;
            case PropertyNames.Vip:
                (DetailObject as PropertyDetail_Vip)?.Stop();
                DetailObject = new PropertyDetail_Vip(detail);
                break;
        }
    }

    public Sprite? IconSprite => Global.Assets.RewardAssets?.Get(_propertyKey);
    public string NameForShop => Language.GetText("Store.PropertyName." + _propertyKey);
}
