/*
 * Shows the outcome of attacks and of pet skills. BombIslandPart changes the part's data at once
 * and then loads the explosion, and the part's picture follows a little later. BombShield breaks
 * either the mini shield or the big one, whose skin is downloaded first and which also gets a
 * banner on the top canvas. Templates fetched through Load are held in _requestList until the view
 * is destroyed.
 */
using System.Collections;

namespace Snoutkin.Client;

// What shells and pets do to an island. The server has decided it; here it is shown.
public sealed partial class IslandView
{
    private const string Explosion = "Assets/Attack/AttackExplodeEffect", ShieldEffect = "Assets/Attack/AttackShieldEffect";

    /// <summary>So that the hit does not wait for its picture.</summary>
    public IEnumerator PreLoadAttackAssets(bool isBlocked)
    {
        // Hold keeps the request until OnDestroy, so the template is still loaded when the hit
        // comes.
        var request = Hold(GameAssetsManager.LoadAsset<Template>(isBlocked ? ShieldEffect : Explosion));
        yield return Wait.Until(request.IsLoadComplete);
    }

    public Vec2 GetBoomTargetPosition(IslandPartType type) => PartView(type).MarkPosition;

    public void BombIslandPart(IslandPartType type)
    {
        if (_islandData?.GetIslandBuildPartItem((int)type) is { } part)
        {
            // A level 1 part that is already broken falls to level 0 and is destroyed. Any other,
            // say one at level 3, keeps its level and is marked broken.
            bool isGone = part is { Lv: 1, IsBroken: true };
            part.SetState(isGone ? 0 : part.Lv, isGone ? IslandPartSt.Destroyed : IslandPartSt.Broken);
        }
        Load(Explosion, template => Explode(type, template));
    }

    /// <summary>
    /// The load can end after the island has gone or bring nothing; then show is not called.
    /// </summary>
    private void Load(string path, Action<Template> show) => Hold(GameAssetsManager.LoadAsset<Template>(path, templates =>
    {
        if (this.IsAlive() && templates.FirstOrDefault() is { } template)
            show(template);
    }));

    private void Explode(IslandPartType type, Template template)
    {
        var part = PartView(type);
        // Clears smoke and building effects from the mark, so that only the explosion is there.
        part.Mark.DestroyChildren(now: true);
        part.Mark.SetAsLastSibling();
        var explosion = template.Create(part.Mark);
        explosion.Scale = 1.6f;
        if (explosion.Find("Container/Spine")?.Get<ClipPlayer>() is { } player)
        {
            // Set before Play, so that the end of the clip cannot be missed. It also puts the mark
            // back to the place among its siblings that it had to leave for the explosion.
            player.OnComplete = _ =>
            {
                explosion.Destroy();
                part.Mark.SetAsFirstSibling();
            };
            player.Play("animation");
        }
        AudioPlayer.PlayAt(AudioNames.BombExplode, part.Mark);
        ShakeBuildingExcept(type);
        // The data has changed already; the new picture waits .3 seconds so that the explosion is
        // under way when it appears.
        Utils.DelayCall(() =>
        {
            if (part.IsAlive())
                part.RefreshView();
        }, .3f);
    }

    /// <param name="shieldNum">Shields that are left.</param>
    public void BombShield(IslandPartType type, int shieldNum, bool hasMiniShield, int shieldSkinId)
    {
        // A mini shield takes the hit alone, and the big shield's number and skin are not looked
        // at. Otherwise a count of 0 means that this was the last shield, and a failed download
        // falls back to the default skin.
        if (hasMiniShield)
            BreakMiniShield(type);
        else
            StartRoutine(DownloadShieldSkin(shieldSkinId, isHere => Defend(type, shieldNum == 0, isHere ? shieldSkinId : ShieldSkinMgr.DefaultSkin)));
    }

    private void BreakMiniShield(IslandPartType type)
    {
        AudioPlayer.PlayAt("Assets/Audio/Attack/AttackShieldCrack", PartView(type).Node);
        Load("Assets/Attack/MiniShieldSpine", template =>
        {
            var shield = Place(template, PartView(type))!;
            if (shield.GetInChildren<ClipPlayer>() is { } player)
            {
                // Skins are numbered by part type: type 3 gets "dun3".
                player.Skin = "dun" + (int)type;
                player.Play("dun");
            }
            AudioPlayer.PlayAt("Assets/Audio/Attack/AttackShieldBroken", shield);
        });
    }

    private static IEnumerator DownloadShieldSkin(int shieldSkinId, Action<bool> callback)
    {
        bool isHere = false;
        // The routine waits for the download, whose own callback fills isHere. If that callback
        // does not come, the result stays false.
        yield return ShieldSkinMgr.Instance.DownloadShield(shieldSkinId, success => isHere = success, DownloadPriority.Default, 3);
        Debug.Log($"[ShieldSkin] DownloadShieldSkinId {shieldSkinId}  state {isHere}! ");
        callback(isHere);
    }

    private void Defend(IslandPartType type, bool isLastShield, int shieldSkinId)
    {
        // Bubble and banner load independently, and neither waits for the other.
        Load(ShieldEffect, template =>
        {
            var bubble = template.Create<AttackShieldEffect>(Node);
            bubble.Node.LocalPosition = new Vec2(0, 70);
            bubble.PlayDefenseAnimat(GetBoomTargetPosition(type), isLastShield, shieldSkinId);
        });
        // Only skins numbered above the default have a downloaded banner; the others use the
        // built-in one.
        StartRoutine(ShowShieldBanner(shieldSkinId > ShieldSkinMgr.DefaultSkin
            ? $"Remote/ShieldSkin/{shieldSkinId}/ShieldBrokenAnimat" : "Assets/Attack/ShieldBrokenAnimat"));
    }

    /// <summary>
    /// The request is not put in _requestList. It is unloaded here at the end, after the banner
    /// made from it has been destroyed.
    /// </summary>
    private static IEnumerator ShowShieldBanner(string path)
    {
        var request = GameAssetsManager.LoadAsset<Template>(path);
        yield return Wait.Until(request.IsLoadComplete);
        if (request.GetAsset(0) is Template template)
        {
            var banner = template.Create(Global.Canvas.Top.Node);
            // 200 below the upper edge when measured from the centre: a canvas 1280 high gives 640
            // - 200 = 440.
            banner.LocalPosition = new Vec2(0, Global.CanvasSize.Y / 2 - 200);
            // Hidden at first, so that the sound is heard .2 seconds before the banner is seen.
            banner.SetActive(false);
            AudioPlayer.Play("Assets/Audio/Attack/AttackShieldBroken");
            yield return Yielders.GetWaitForSeconds(.2f);
            banner.SetActive(true);
            if (banner.GetInChildren<ClipPlayer>() is { } player)
            {
                player.Play("animation");
                yield return Wait.While(() => player.IsPlaying);
            }
            banner.Destroy();
        }
        request.Unload();
    }

    /// <param name="exceptPartType">The part that was hit; 0 shakes them all.</param>
    public void ShakeBuildingExcept(IslandPartType exceptPartType)
    {
        // Shake itself passes over parts that do not stand, so no test is needed here.
        foreach (var type in Enum.GetValues<IslandPartType>())
            if (type != exceptPartType)
                PartView(type).Shake();
    }

    /// <summary>A pet finds coins.</summary>
    public void AddCoinAnimForSkill() => CoinParticleEffect.PlayEffect(new CoinParticleConfig
    {
        MaxCoinNum = 40, MinCoinNum = 10, EmitSpeed = 200, StartScale = .08f, EndScale = .2f, YSpeedAdjust = 300,
        StartPosition = Node.LocalToWorld((0, 80)), ContainerTrans = Node, Callback = DropAtEnd,
    });

    private static void DropAtEnd(string tag, Node coins)
    {
        // The effect calls back with other tags as well, so the node goes only on the End tag.
        if (tag == CoinParticleEffect.End)
            coins.Destroy();
    }

    /// <summary>A pet's shell comes over from the side.</summary>
    public void AttackBuildingForSkill(IslandPartType type)
    {
        // Two nodes, because the outer one flies while the inner one changes its size.
        var flight = new Node("ShellNode", Node) { LocalPosition = (320, 330) };
        var shell = new Node("Shell", flight).Add<Image>();
        shell.Sprite = GlobalAssets.GetSprite(Global.Assets.IslandEffect, "AttackShellShow1");
        shell.SetNativeSize();
        // .35 and .25 add up to the .6 seconds of the jump, so the shell has shrunk to its
        // smallest when it lands.
        Tween.Sequence(shell.Node.ScaleTo(.7f, .35f), shell.Node.ScaleTo(.4f, .25f));
        // The target is a world position, but the flight moves inside the island's node, so it is
        // converted first.
        flight.JumpTo(Node.WorldToLocal(GetBoomTargetPosition(type)), 200, 1, .6f).OnEnd(() =>
        {
            BombIslandPart(type);
            flight.Destroy();
        });
    }
}
