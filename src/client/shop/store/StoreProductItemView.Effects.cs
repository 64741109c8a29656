/*
 * Picks a cell's effect clip by product type and place and repeats it with pauses. PlayEffect runs
 * when the content is set and when the place is set, as either can change the clip. ClipOf gives
 * the clip's name, or an empty one for no effect.
 */
namespace Snoutkin.Client;

// Goods twinkle, each place on the shelf in its own way.
public sealed partial class StoreProductItemView
{
    private const int Variants = 6;
    private const float ShortestPause = 2.5f;

    private static readonly Dictionary<string, string> s_propAnimatDict = new()
    {
        [PropertyNames.WantedLarge] = "property1", [PropertyNames.WantedSmall] = "property1",
        [PropertyNames.Vip] = "property2", [PropertyNames.PetFeedExp] = "property3",
    };

    [Child("Container/Item/Effect")] private ClipPlayer _effect = null!;

    /// <summary>Lists that give no places have no effects.</summary>
    private int _index = -1;

    public void SetItemIndex(int index)
    {
        _index = index;
        // A cell that is not active only remembers its place.
        if (IsActiveAndEnabled)
            PlayEffect();
    }

    private void PlayEffect()
    {
        string clip = ClipOf(_itemData);
        _effect.Node.SetActive(clip.Length > 0);
        if (clip.Length == 0)
            return;
        // The next round starts after 2.5 or 3.5 seconds, as Next(2) gives 0 or 1. The name is
        // worked out anew after the pause, so the repeating stops if the cell now calls for
        // another clip or is hidden.
        _effect.OnComplete = _ => Utils.DelayCall(() =>
        {
            if (_effect.IsAlive() && _effect.IsActiveAndEnabled && ClipOf(_itemData) == clip)
                _effect.Play(clip);
        }, ShortestPause + Random.Shared.Next(2));
        _effect.Play(clip);
    }

    private string ClipOf(ProductItemData? item)
    {
        if (_index < 0 || item == null)
            return "";
        // Places 0 to 5 take numbers 1 to 6 and later places take 1: coins at place 4 play
        // "coin5", at place 6 "coin1".
        int number = _index < Variants ? _index + 1 : 1;
        return item.ProductItemType switch
        {
            ProductItemType.Money => "coin" + number,
            ProductItemType.Energy => "energy" + number,
            ProductItemType.Props or ProductItemType.Diamond => s_propAnimatDict.GetValueOrDefault(item.PropertyType, "property4"),
            _ => "",
        };
    }
}
