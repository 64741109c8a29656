/*
 * Shows a single toy and lets the player raise its level with magic sticks or muppets. OnOpen
 * takes the toy as its parameter and Show draws it; a tap runs Upgrade, which checks level and
 * stock before it asks the server. The answer goes to OnUpgraded, which updates the shared pet
 * data first and plays the celebration only if this toy is still on view.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>One toy: what it does, what its next level does, and what that takes.</summary>
public sealed class UIPetToyUpgradeView : UIWin
{
    /// <summary>
    /// Names of the star clips: the first for levels held before, the second for the level just
    /// gained.
    /// </summary>
    private const string Earned = "1", JustEarned = "2";

    [Child("Panel/Ribbon/Title")] private Text _titleText = null!;
    [Child("Panel/Content/Upgrade")] private Button _upgradeButton = null!;
    [Child("Panel/Content/Upgrade/Text")] private Text _btnText = null!;
    [Child("Panel/Content/Upgrade/Icon")] private Image _toyConsumeIcon = null!;
    [Child("Panel/Content/Now")] private Text _descText1 = null!;
    [Child("Panel/Content/Next")] private Text _descText2 = null!;
    [Child("Panel/Content/Icon")] private Image _toyIcon = null!;
    [Child("Panel/Content/Stars")] private Node _toyStars = null!;
    [Child("Panel/Content/Effect")] private ClipPlayer _upgradeEffectSpine = null!;
    private PetToyData? _toyData;

    private static PetRuntimeData Data => PetMgr.Instance.Data;

    protected override void OnAwake()
    {
        base.OnAwake();
        _upgradeButton.OnClick += Upgrade;
        this.Hear(EventNames.PetRefreshData, _ =>
        {
            // A newLevel of 0 matches no star, so a plain redraw celebrates nothing.
            if (_toyData != null)
                Show(_toyData, 0);
        });
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _toyData = openParams as PetToyData;
        // The effect hides itself when its clip ends; OnOpen also hides it, in case an earlier
        // showing was cut short.
        _upgradeEffectSpine.OnComplete = _ => _upgradeEffectSpine.Node.SetActive(false);
        _upgradeEffectSpine.Node.SetActive(false);
        if (_toyData != null)
            Show(_toyData, 0);
    }

    private void Show(PetToyData toy, int newLevel)
    {
        _titleText.Content = Language.GetText("Pet.Toy.Name." + toy.Id);
        _descText1.Content = StringUtils.FormatLanguage("Pet.Toy.Info.Cur." + toy.Id, toy.Level, PetSkillTexts.Plain(toy.CurSkillInfo));
        // At the top level there is no next one to describe, so a fixed text stands in its place.
        _descText2.Content = toy.Level < toy.MaxLevel
            ? StringUtils.FormatLanguage("Pet.Toy.Info.Next." + toy.Id, toy.Level + 1, PetSkillTexts.Plain(toy.NextSkillInfo)) : Language.GetText("Pet.Toy.Info.Max");
        var assets = Global.Assets.PetCommonRes;
        _toyIcon.Sprite = assets?.GetPetToyIcon(toy.Id);
        ShowStars(toy.Level, newLevel);
        // The first need of at least 1 decides which item is shown, sticks before muppets. A toy
        // that needs neither gets no icon, and its button shows the text for the maximum instead
        // of a count such as 3/5.
        var (icon, owned, needed) = toy switch
        {
            { UpgradeNeedMagicSticks: >= 1 and var sticks } => (assets?.MagicSticksSprite, Data.ToyItemCountMagicSticks, sticks),
            { UpgradeNeedMuppet: >= 1 and var muppets } => (assets?.MuppetSprite, Data.ToyItemCountMuppet, muppets),
            _ => (null, 0, 0),
        };
        _toyConsumeIcon.Sprite = icon;
        _toyConsumeIcon.Node.SetActive(icon != null);
        _btnText.Content = needed > 0 ? $"{owned}/{needed}" : Language.GetText("Pet.Toy.Button.Max");
    }

    private void ShowStars(int level, int newLevel)
    {
        for (int i = 0; i < _toyStars.Children.Count; i++)
        {
            var star = _toyStars.Children[i];
            // Stars count from 0 and levels from 1. With level and newLevel both 3, stars 0 and 1
            // play the earned clip, star 2 the new one, and the rest are off.
            bool isNew = i == newLevel - 1;
            star.SetActive(isNew || i < level);
            if (star.IsActive)
                star.Get<ClipPlayer>()!.Play(isNew ? JustEarned : Earned);
        }
    }

    private void Upgrade()
    {
        if (_toyData is not { } toy)
            return;
        // Both items are checked; a need of 0 is met by an empty stock.
        bool lacks = toy.UpgradeNeedMagicSticks > Data.ToyItemCountMagicSticks || toy.UpgradeNeedMuppet > Data.ToyItemCountMuppet;
        if (toy.Level >= toy.MaxLevel || lacks)
        {
            // When both reasons apply, the maximum level is the one told to the player.
            TopTip.Show(Language.GetText(toy.Level >= toy.MaxLevel ? "Pet.Toy.Lv.Max" : "Pet.Toy.Item.NotEnought"));
            return;
        }
        string item = toy.UpgradeNeedMagicSticks > 0 ? "magicSticks" : toy.UpgradeNeedMuppet > 0 ? "muppet" : "";
        // The toy is captured here, so the answer is applied to the toy that was upgraded even if
        // _toyData has changed meanwhile.
        PetMgr.ToyUpgrade(toy.Id, item, (isDone, reply) =>
        {
            if (isDone)
                OnUpgraded(toy, reply);
        });
    }

    private void OnUpgraded(PetToyData toy, JToken? reply)
    {
        // The default of -1 separates a missing count from a real 0: a missing one leaves the
        // stock as it is, while 0 is stored.
        if (JsonUtils.GetInt(reply, "muppet", -1) is >= 0 and var muppets)
            Data.SetMuppetCount(muppets);
        if (JsonUtils.GetInt(reply, "magicSticks", -1) is >= 0 and var sticks)
            Data.SetMagicSticksCount(sticks);
        toy.ParseData(reply);
        // Sent after stock and toy are updated, so that listeners read the new values.
        EventCenter.Invoke(EventNames.PetToyUpdated);
        // From here on it is only display. The window may be closed or show another toy by now,
        // but the data above had to be stored anyway.
        if (!this.IsAlive() || !Node.IsActive || toy != _toyData)
            return;
        _upgradeEffectSpine.Node.SetActive(true);
        _upgradeEffectSpine.Play("animation");
        AudioPlayer.Play(AudioNames.PetStoreLvUp);
        Show(toy, toy.Level);
    }
}
