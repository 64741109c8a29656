using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>
/// One thing that the player has a number of. The screens follow <see cref="Value"/>. To keep a counter still while
/// an animation plays, write <see cref="realValue"/> and call <see cref="ResumeValue"/> when the animation arrives.
/// </summary>
public class UserPropertyData
{
    private readonly string _propertyKey;
    private readonly string _changeEventName;
    private JToken? _propertyDetail;
    private long _total, _word, _onTheWay, _held;

    public UserPropertyData(JToken? json, string key)
    {
        _propertyKey = key;
        // Asking for a property that is not there yet must be possible inside every event.
        if (JsonUtils.GetLong(json, key) is not 0 and var value)
            Value = value;
        _changeEventName = PropertyEvents.GetChangeEventName(key);
    }

    /// <summary>What the player really has: the server's total, less what it is being asked to take.</summary>
    public long realValue
    {
        get => _total - _held;
        set => SetTotal(value, NextWord());
    }

    private static long s_lastWord;

    /// <summary>Numbers what the servers say, in the order in which it comes.</summary>
    public static long NextWord() => ++s_lastWord;

    /// <summary>How many totals have come.</summary>
    public static long Totals { get; private set; }

    private void SetTotal(long total, long word)
    {
        (_total, _word) = (total, word);
        Totals++;
    }

    /// <summary>Whether the total was said after that, and so counts it.</summary>
    public bool Includes(long word) => _word > word;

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
        long shown = Math.Max(0, realValue - _onTheWay);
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
        long gain = total - _total;
        SetTotal(total, word);
        _onTheWay += gain;
        return gain;
    }

    public void Arrive(long gain)
    {
        _onTheWay -= gain;
        ResumeValue();
    }

    /// <summary>The price of something that the server is being asked for. The counter drops at once; the answer ends this in one of the next two ways.</summary>
    public void Hold(long price)
    {
        _held += price;
        ResumeValue();
    }

    /// <summary>The server has taken the price. Its total, which the answer brings, has the last word.</summary>
    public void Paid(long price) => (_total, _held) = (_total - price, _held - price);

    /// <summary>Nothing was bought, or nobody has answered: whether the price was taken, only the server can say.</summary>
    public void GiveBack(long price)
    {
        _held -= price;
        ResumeValue();
        Recount.Amounts();
    }

    /// <summary>A change that the server has told without its total. The counter shows it while the total is asked for.</summary>
    public void Foretell(long change)
    {
        _total += change;
        ResumeValue();
        Recount.Amounts();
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
