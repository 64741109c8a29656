/*
 * Handles feeding and toy play for the pet in the room. Buttons and thought bubbles lead to the
 * same Do methods, which first pass DoPetBaseCheck and then send a request through PetMgr. Answers
 * arrive later, when the player may have switched pets, so the callbacks compare the answer's pet
 * with _curSelPetData before they draw. UpdateMenuIcon and RefreshToyTime redraw the stock, stars,
 * countdown and red dots from the current data.
 */
namespace Snoutkin.Client;

// Cake, snacks and the toy.
public sealed partial class UIPetMainView
{
    [Child("Content/FeedExp")] private Button _feedExpBtn = null!;
    [Child("Content/FeedExp/Text")] private Text _feedItemExpCountTxt = null!;
    [Child("Content/FeedEnergy")] private Button _feedEnergyBtn = null!;
    [Child("Content/FeedEnergy/Text")] private Text _feedItemEnergyCountTxt = null!;
    [Child("Content/PlayToy")] private Button _playToyBtn = null!;
    [Child("Content/PlayToy/Icon")] private Image _playToyImage = null!;
    [Child("Content/PlayToy/Stars")] private Node _playToyStars = null!;
    [Child("Content/PlayToy/Text")] private Text _playToyLeftTime = null!;
    [Child("Content/PlayToy/CommonRedDot")] private Node _playToyBtnRedDot = null!;
    [Child("Content/BuyToy")] private Button _buyToyBtn = null!;
    [Child("Content/BuyToy/CommonRedDot")] private Node _buyToyBtnRedDot = null!;

    private void BindCare()
    {
        _feedExpBtn.OnClick += DoFeedExp;
        _bubbleExpBtn.OnClick += DoFeedExp;
        _feedEnergyBtn.OnClick += DoFeedEnergy;
        _bubbleEnergyBtn.OnClick += DoFeedEnergy;
        _playToyBtn.OnClick += DoPlayToy;
        // The bubble ignores taps while IsGuided is true; the toy button itself has no such guard.
        _bubbleToyBtn.OnClick += () =>
        {
            if (!IsGuided)
                DoPlayToy();
        };
        _buyToyBtn.OnClick += static () => UIManager.Open(WinID.UIPetToyView);
    }

    /// <summary>
    /// The argument is not read, so UpdateMenuIcon can call this event handler directly with null.
    /// </summary>
    private void OnStockChanged(object? _)
    {
        _feedItemExpCountTxt.Content = "×" + Global.UserData.PetFeedExp.ValueText;
        _feedItemEnergyCountTxt.Content = "×" + Global.UserData.PetFeedEnergy.ValueText;
    }

    private void OnToyUpdated(object? _)
    {
        if (_curSelPetData != null)
            UpdateMenuIcon(_curSelPetData);
    }

    private void UpdateMenuIcon(PetData pet)
    {
        OnStockChanged(null);
        var toy = Data.GetPetToyData(pet.Id);
        _playToyImage.Sprite = Assets?.GetPetToyIcon(pet.Id);
        _playToyImage.Look = toy == null ? Look.Grey : Look.Normal;
        RefreshToyTime();
        for (int i = 0; i < _playToyStars.Children.Count; i++)
        {
            var star = _playToyStars.Children[i];
            star.Get<Image>()!.Look = toy == null ? Look.Grey : Look.Normal;
            // Without a toy the whole row of stars shows in grey. With a toy, as many stars show
            // as it has levels: at level 2 those with index 0 and 1 stay.
            star.SetActive(toy == null || i < toy.Level);
        }
    }

    private void RefreshToyTime()
    {
        // The value is null when no pet is chosen or the pet has no toy. Comparisons with null are
        // false, so both the countdown and the red dot then stay off.
        int? left = _curSelPetData == null ? null : Data.GetPetToyData(_curSelPetData.Id)?.LeftTime;
        _playToyLeftTime.Content = left > 0 ? Utils.GetCountdownString(left.Value, "hh:mm:ss") : "";
        _playToyBtnRedDot.SetActive(left < 1);
        _buyToyBtnRedDot.SetActive(PetMgr.Instance.ToyStoreData.leftTime < 1);
    }

    /// <summary>Tells the player why nothing can be done with this pet.</summary>
    private bool DoPetBaseCheck()
    {
        // True for an unlocked pet that is not frozen. Otherwise the tip is shown here, so callers
        // just return.
        if (_curSelPetData is { IsUnlock: true, IsFreeze: false })
            return true;
        if (_curSelPetData is { IsUnlock: true })
            AudioPlayer.Play(AudioNames.PetZzz);
        TopTip.Show(Language.GetText(_curSelPetData is { IsUnlock: true } ? "Pet.Tips.Is.Freeze" : "Pet.Tips.Not.Unlock"));
        return false;
    }

    private void DoFeedExp()
    {
        if (!DoPetBaseCheck())
            return;
        var pet = _curSelPetData!;
        // Both conditions are needed: a pet at its top level can still eat until its experience is
        // full.
        if (pet.Level >= pet.MaxLevel && pet.Exp >= pet.ExpNeed)
        {
            TopTip.Show(Language.GetText("Pet.Tips.Max.Level"));
            return;
        }
        Feed(Global.UserData.PetFeedExp, PropertyNames.PetFeedExp, (fed, isLevelUp) =>
        {
            // The bar and the new skin wait until the snack has landed, while the level-up effect
            // below starts as soon as the answer is in.
            PlayFeedPetAnimation(() =>
            {
                if (isLevelUp && _petSpine != null)
                    _petSpine.Skin = fed.GetSkinId().ToString();
                UpdatePetProgressBar(fed, isLevelUp);
            });
            if (isLevelUp)
                PlayEffect(isLevelUp: true);
        });
    }

    private void DoFeedEnergy()
    {
        if (DoPetBaseCheck())
            Feed(Global.UserData.PetFeedEnergy, PropertyNames.PetFeedEnergy, (fed, _) =>
            {
                PlayFeedPetEnergyAnimation(() => UpdatePetProgressBar(fed, false));
                PlayEffect(isLevelUp: false);
            });
    }

    private void Feed(UserPropertyData stock, string propertyName, Action<PetData, bool> onFed)
    {
        HideBubbleNode();
        // With an empty stock the player is sent to the quick store for one piece, and no request
        // goes out.
        if (stock.ValueInt <= 0)
        {
            QuickStoreMgr.Instance.OnPropertyNotEnought(propertyName, 1, PetMgr.ReportPlace);
            return;
        }
        StartRoutine(PetMgr.Instance.RequestFeedPet(propertyName, _curSelPetData!.Id, (isDone, isLevelUp, fed) =>
        {
            // Another pet may stand in the room by now.
            if (isDone && IsActiveAndEnabled && fed != null && fed == _curSelPetData)
                onFed(fed, isLevelUp);
        }));
    }

    private void DoPlayToy()
    {
        if (!DoPetBaseCheck())
            return;
        var pet = _curSelPetData!;
        // A toy record at level 0 counts as not owned and gets the same dialog as a missing one.
        if (Data.GetPetToyData(pet.Id) is not { Level: > 0 } toy)
        {
            UICommonDialogSnout.Show(new UICommonDialogSnoutParam(StringUtils.FormatLanguage("Pet.Tips.No.Toy", pet.Name)));
            return;
        }
        HideBubbleNode();
        bool isOver = false;
        // The figure is captured because _petSpine may point to another one by the time the
        // condition below is tested.
        var figure = _petSpine;
        PlayToyAnimation(() =>
        {
            isOver = true;
            GuideMgr.Instance.InvokeEvent(GuideEvent.PlayToyComplete);
        });
        // The animation's end handler is dropped when another pet is chosen, so isOver alone could
        // leave input disabled. A destroyed or hidden figure releases it too.
        GameStateUtils.DisableInputUntil(() => isOver || !figure.IsAlive() || !figure.Node.IsActive);
        AudioPlayer.Play(AudioNames.GetPetToyAudio(toy.Id));
        // During the cooldown or at full energy the animation still plays, but nothing is
        // requested and no energy is gained.
        if (toy.LeftTime > 0 || pet.CurEnergy >= pet.MaxEnergy)
            return;
        // Read before the request, since the gain is shown as a difference: from 40 to 55 gives
        // "+15".
        int before = pet.CurEnergy;
        StartRoutine(PetMgr.Instance.RequestPlayToy(pet.Id, toy.Id, (isDone, _) =>
        {
            if (!isDone || !IsActiveAndEnabled || _curSelPetData is not { } shown || shown.Id != pet.Id)
                return;
            UpdatePetProgressBar(shown, false);
            UpdateMenuIcon(shown);
            ShowEnergyIcon(shown.CurEnergy - before);
        }));
    }
}
