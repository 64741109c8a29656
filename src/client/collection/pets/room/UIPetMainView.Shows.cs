/*
 * Plays the thought bubble, the flying snack, the level-up effect, the toy scene and the energy
 * gain. Feeding is a chain: Fly carries the snack to the pet, ShowEffect plays a clip there, and
 * that clip's "go" event starts the pet's reaction and the caller's onArrival. Fly and ShowEffect
 * both compare the pet at their start with the chosen one, and the chain ends silently if it has
 * changed. Effects made from templates destroy themselves; those that belong to the view are
 * hidden again.
 */
namespace Snoutkin.Client;

// What the player sees when something was done for a pet.
public sealed partial class UIPetMainView
{
    private const float FlightSeconds = .57f, BubbleStep = .12f;

    [Child("FeedExpEffect")] private Template _feedExpEffectSpine = null!;
    [Child("FeedEnergyEffect")] private Template _feedEnergyEffectSpine = null!;
    [Child("BearEffect")] private Template _petBearAutoSkillPrefab = null!;
    [Child("Content/Effects")] private Node _effects = null!;
    [Child("Content/Upgrade")] private ClipPlayer _upgradeAndFeedEffectSpine = null!;
    [Child("Content/Gain")] private Group _energyIconNode = null!;
    [Child("Content/Gain/Text")] private Text _energyIconText = null!;
    [Child("Content/Bubble")] private Node _bubbleNode = null!;
    [Child("Content/Bubble/Cloud")] private Node _bubbleCloud = null!;
    [Child("Content/Bubble/Cloud/Exp")] private Button _bubbleExpBtn = null!;
    [Child("Content/Bubble/Cloud/Energy")] private Button _bubbleEnergyBtn = null!;
    [Child("Content/Bubble/Cloud/Toy")] private Button _bubbleToyBtn = null!;
    [Child("Content/Bubble/Cloud/Toy/Icon")] private Image _bubbleToyIcon = null!;

    private void OnShowBubble(object? type)
    {
        if (type is BubbleType wish)
            ShowBubbleNode(wish);
    }

    private void ShowBubbleNode(BubbleType type)
    {
        // Stops the tweens of an earlier bubble first, so that they do not mix with the new ones.
        HideBubbleNode();
        _bubbleNode.SetActive(true);
        for (int i = 0; i < _bubbleNode.Children.Count; i++)
        {
            var part = _bubbleNode.Children[i];
            part.Scale = 0;
            part.SetActive(true);
            // The parts pop up one after another, starting at .12, .24 and .36 seconds and so on.
            part.ScaleTo(1, .2f, Ease.OutBack).After(BubbleStep * (i + 1));
        }
        if (_curSelPetData != null)
            _bubbleToyIcon.Sprite = Assets?.GetPetToyIcon(_curSelPetData.Id);
        // The three wishes share one cloud, so the two that do not match have to be switched off.
        _bubbleToyBtn.Node.SetActive(type == BubbleType.ToyIcon);
        _bubbleEnergyBtn.Node.SetActive(type == BubbleType.EnergyIcon);
        _bubbleExpBtn.Node.SetActive(type == BubbleType.ExpIcon);
    }

    private void HideBubbleNode()
    {
        foreach (var part in _bubbleNode.Children)
        {
            // Parts may still be waiting to grow; without this their tweens would run on while
            // hidden.
            Tween.KillOf(part);
            part.SetActive(false);
        }
        _bubbleNode.SetActive(false);
    }

    private void PlayFeedPetAnimation(Action onArrival)
    {
        AudioPlayer.Play(AudioNames.PetFeedEffect);
        Fly(_feedExpBtn, pet => ShowEffect(_feedExpEffectSpine, "love", () =>
        {
            bool isHungry = pet.IsHungry;
            _petSpine?.Play(isHungry ? "hugry_aixin" : "aixin");
            // Queued, so that the reaction started just above plays to its end before the pet goes
            // idle.
            PlayPetIdleAnimation(true);
            onArrival();
            AudioPlayer.Play(AudioNames.GetPetFeedExpAudio(pet.Id, isHungry ? 1 : 2));
        }));
    }

    private void PlayFeedPetEnergyAnimation(Action onArrival) => Fly(_feedEnergyBtn, pet =>
    {
        AudioPlayer.Play(AudioNames.GetPetFeedEngAudio(pet.Id));
        ShowEffect(_feedEnergyEffectSpine, "food", () =>
        {
            _petSpine?.Play("food");
            PlayPetIdleAnimation(true);
            onArrival();
        });
    });

    /// <summary>The snack goes from its button to the pet; whoever stands there when it lands is not fed for another.</summary>
    private void Fly(Button from, Action<PetData> onLanding)
    {
        var pet = _curSelPetData;
        var icon = from.Node.Find("Icon")!;
        var snack = new Node("Snack", Node);
        var image = snack.Add<Image>();
        (image.Sprite, image.RaycastTarget, snack.SizeDelta) = (icon.Get<Image>()!.Sprite, false, icon.Size);
        snack.Position = icon.Position;
        // Both points are in this view's space. The path bends through a point 120 to the right of
        // the start and 220 above it, and ends 80 above the pet's node.
        Vec2 start = snack.LocalPosition, end = Node.WorldToLocal(_petSpineNode.Position) + (0, 80);
        snack.Follow([start, start + (120, 220), end], FlightSeconds, Ease.OutSine).OnEnd(() =>
        {
            if (pet != null && pet.Id == _curSelPetData?.Id)
                onLanding(pet);
        }).OnGone(snack.Destroy);
    }

    private void ShowEffect(Template template, string clip, Action onGo)
    {
        var effect = template.Create<ClipPlayer>(_effects);
        var pet = _curSelPetData;
        // The clip itself sets the moment of the reaction through its "go" event, so onGo does not
        // run if a clip lacks that event.
        effect.OnEvent = (name, _) =>
        {
            if (name == "go" && pet?.Id == _curSelPetData?.Id)
                onGo();
        };
        effect.OnComplete = _ => effect.Node.Destroy();
        effect.Play(clip);
    }

    private void PlayEffect(bool isLevelUp)
    {
        if (isLevelUp)
            AudioPlayer.Play(AudioNames.PetUpgrade);
        var effect = _upgradeAndFeedEffectSpine;
        effect.Node.SetActive(true);
        effect.OnComplete = _ => effect.Node.SetActive(false);
        effect.Play(isLevelUp ? "shengji" : "weishi");
    }

    private void PlayToyAnimation(Action onEnd)
    {
        _petInfoNodeCanvasGroup.FadeTo(0, Moment);
        HideName();
        // Without a figure the scene counts as over at once, so that DoPlayToy does not keep input
        // disabled.
        if (_petSpine is not { } figure)
        {
            onEnd();
            return;
        }
        // The handler removes itself first, because the idle clips started below would otherwise
        // trigger it again. It also takes the place of a touch handler that may still be waiting,
        // so it has to release onPlayAnim in its stead.
        figure.OnComplete = _ =>
        {
            (figure.OnComplete, onPlayAnim) = (null, false);
            figure.SetPicture("Toy", null);
            _petInfoNodeCanvasGroup.FadeTo(1, Moment);
            PlayPetIdleAnimation(false);
            ShowName();
            onEnd();
        };
        // The toy's picture is put into the figure for this clip and taken out again by the
        // handler above.
        figure.SetPicture("Toy", Assets?.GetPetToyIcon(_curSelPetData!.Id));
        figure.Play("toy");
    }

    private void ShowEnergyIcon(int gain)
    {
        _energyIconText.Content = "+" + gain;
        var node = _energyIconNode.Node;
        // A second gain may come while the first is still rising; the old tweens would move and
        // fade the node that is being reset here.
        Tween.KillOf(node);
        Tween.KillOf(_energyIconNode);
        node.SetActive(true);
        (node.LocalPosition, node.Scale, _energyIconNode.Alpha) = ((200, -63), 3, 1);
        // The fade starts after 1 second and takes .4, so it ends together with the rise of 1.4
        // seconds.
        Tween.Together(node.ScaleTo(1, .1f), node.LocalMoveTo((200, 87), 1.4f), _energyIconNode.FadeTo(0, .4f).After(1)).OnEnd(() => node.SetActive(false));
    }

    /// <summary>The bear shows off once when it comes along.</summary>
    private void ShowBearAutoSkill()
    {
        // Created under the popup canvas and not under this view, it has to clean up after itself
        // when its clip is over.
        var bear = _petBearAutoSkillPrefab.Create<ClipPlayer>(Global.Canvas.Popup.Node);
        bear.Node.Name = "PetSkillAutoEff_Bear";
        // The text is filled when the template has one and the bear's record is there; the clip
        // plays in either case.
        if (bear.Node.GetInChildren<Text>() is { } text && Data.GetPetData(PetIds.Bear) is { } pet)
            text.Content = StringUtils.FormatLanguage("Pet.Skill.Bear.Auto.MoneyUp",
                PetSkillTexts.Plain(PetSkillTexts.ValueOf(pet, Data.GetPetToyData(PetIds.Bear))) + "%");
        bear.OnComplete = _ => Utils.DelayCall(bear.Node.Destroy, .1f);
        bear.Play("animation");
        AudioPlayer.Play(AudioNames.PetSkillBear);
    }
}
