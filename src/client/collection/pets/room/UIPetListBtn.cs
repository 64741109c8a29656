/*
 * Shows one entry of the pet row and passes taps on it to the row's owner. SetData stores a record
 * and draws it through Refresh, which reads the stored record; when records are replaced, SetData
 * has to be called again. Selection is kept apart from the data and goes through SetSelected.
 */
namespace Snoutkin.Client;

/// <summary>One pet in the row under the room, or its egg.</summary>
public sealed class UIPetListBtn : Component
{
    [Child("Pet")] private Image _petIcon = null!;
    [Child("Egg")] private Image _eggIcon = null!;
    [Child("Lock")] private Image _lockIcon = null!;
    [Child("RedMark")] private Node _redDot = null!;
    [Child("Ground")] private Node _ground = null!;
    private Action<int>? _onClickedCallback;
    private PetData? _petData;

    protected override void Awake() => Get<Button>()!.OnClick += () =>
    {
        // Until SetData has given a pet, a tap does nothing.
        if (_petData != null)
            _onClickedCallback?.Invoke(_petData.Id);
    };

    public void SetOnClickedCallback(Action<int> callback) => _onClickedCallback = callback;

    /// <summary>The frame of the chosen one has a ground of its own.</summary>
    public void SetSelected(bool isSelected) => _ground.SetActive(!isSelected);

    public void SetData(PetData? pet)
    {
        _petData = pet;
        Refresh();
    }

    public void Refresh()
    {
        if (_petData == null)
            return;
        bool isHere = _petData.IsUnlock;
        _petIcon.Sprite = Global.Assets.PetCommonRes?.GetPetIcon(_petData.Id);
        _petIcon.Node.SetActive(isHere);
        _eggIcon.Node.SetActive(!isHere);
        _lockIcon.Node.SetActive(!isHere);
        UpdateRedDot();
    }

    /// <summary>
    /// The dot marks a locked pet that can be had for free now: the Dragon is left out, and the
    /// free timer must have dropped below 1.
    /// </summary>
    public void UpdateRedDot() =>
        _redDot.SetActive(_petData is { IsUnlock: false, Id: not PetIds.Dragon } && PetMgr.Instance.Data.FreePetLeftTime < 1);
}
