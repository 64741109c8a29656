/*
 * Draws a toy's icon and stars from the pet data and passes taps on to whoever set the callback.
 * It does not watch the data itself, so its owner must call RefreshView after a change.
 */
namespace Snoutkin.Client;

/// <summary>One toy on the shelf, with a star for each of its levels.</summary>
public sealed class UIPetToyListBtn : Component
{
    [Child("Icon")] private Image _icon = null!;
    [Child("Stars")] private Node _starIcons = null!;
    /// <summary>
    /// Toy ids start at 1; with a lower one the button ignores taps and RefreshView draws nothing.
    /// </summary>
    [FromTemplate] private int _petToyId;
    private Action<int>? _onClickedCallback;

    protected override void Awake()
    {
        Get<Button>()!.OnClick += () =>
        {
            if (_petToyId >= 1)
                _onClickedCallback?.Invoke(_petToyId);
        };
        RefreshView();
    }

    public void SetOnClickedCallback(Action<int> callback) => _onClickedCallback = callback;

    public void RefreshView()
    {
        if (_petToyId <= 0)
            return;
        // A toy without data counts as level 0, which gives the shadow icon and no stars.
        int level = PetMgr.Instance.Data.GetPetToyData(_petToyId)?.Level ?? 0;
        var assets = Global.Assets.PetCommonRes;
        _icon.Sprite = level > 0 ? assets?.GetPetToyIcon(_petToyId) : assets?.GetPetToyShadowIcon(_petToyId);
        SetStar(level);
    }

    public void SetStar(int level)
    {
        for (int i = 0; i < _starIcons.Children.Count; i++)
            _starIcons.Children[i].SetActive(i < level);
    }
}
