using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// One thing that the player has a number of. The screens follow <see cref="Value"/>. To keep a counter still while
/// an animation plays, write <see cref="realValue"/> and call <see cref="ResumeValue"/> when the animation arrives.
/// </summary>
public class UserPropertyData
{
    private static long s_lastWord;

    private readonly string _propertyKey;
    private readonly string _changeEventName;
    private JToken? _propertyDetail;
    private long _realValue, _word, _onTheWay;

    public UserPropertyData(JToken? json, string key)
    {
        _propertyKey = key;
        // Asking for a property that is not there yet must be possible inside every event.
        if (JsonUtils.GetLong(json, key) is not 0 and var value)
            Value = value;
        _changeEventName = PropertyEvents.GetChangeEventName(key);
    }

    /// <summary>What the player really has.</summary>
    public long realValue
    {
        get => _realValue;
        set => (_realValue, _word) = (value, NextWord());
    }

    /// <summary>Numbers what the servers say, in the order in which it comes.</summary>
    public static long NextWord() => ++s_lastWord;

    /// <summary>What the screens were told last.</summary>
    public long ValueOnShow { get; set; }

    public virtual long Value
    {
        get => realValue;
        set
        {
            EventCenter.Invoke(EventNames.BeforePropertyChanged, value - realValue);
            realValue = value;
            ShowValue();
        }
    }

    private void ShowValue()
    {
        // A raid can take what has not even arrived.
        long shown = Math.Max(0, _realValue - _onTheWay);
        if (shown == ValueOnShow)
            return;
        ValueOnShow = shown;
        EventCenter.Invoke(_changeEventName, shown);
    }

    /// <summary>The server's word about what the player has. The gain counts at once; the counter waits until it has arrived.</summary>
    /// <param name="word">When it was said: a total that is shown late does not undo a newer one.</param>
    /// <returns>What is on its way, for <see cref="Arrive"/>.</returns>
    public long Receive(long total, long word)
    {
        if (word < _word)
            return 0;
        long gain = total - _realValue;
        (_realValue, _word) = (total, word);
        _onTheWay += gain;
        return gain;
    }

    public void Arrive(long gain)
    {
        _onTheWay -= gain;
        ResumeValue();
    }

    public virtual void ResumeValue()
    {
        EventCenter.Invoke(EventNames.BeforePropertyChanged, 0L);
        ShowValue();
    }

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
