using System.Collections;

namespace Snoutkin.Client;

// Icons of events that fly in an arc to where they are counted.
public sealed partial class CommonAnimationHelper
{
    private const float ArcSeconds = 0.8f, SkinIconInterval = 0.2f, SkinIconRest = 2;
    private const int DownloadSeconds = 20;

    /// <summary>Flies one after the other.</summary>
    /// <param name="path">The template of one icon.</param>
    /// <param name="iconAction">For every icon that arrives.</param>
    public IEnumerator PlayIncreaseAnimat(int increaseNum, string path, Node? destTrans, Action? iconAction, Action? callback,
        Vec2 startWorldPos, float interval)
    {
        var request = GameAssetsManager.LoadAsset<Template>(path);
        try
        {
            yield return Wait.Until(request.IsLoadComplete);
            if (request.GetAsset(0) is Template template && destTrans.IsAlive())
            {
                AudioPlayer.Play(AudioNames.TournamentScoreGain);
                var start = Global.Canvas.Content.Node.WorldToLocal(startWorldPos);
                for (int i = 0; i < increaseNum; i++)
                {
                    ShowFlyAnimation(PlaceCopy(template.Create(), i), destTrans, iconAction, start);
                    yield return Yielders.GetWaitForSeconds(interval);
                }
                yield return Yielders.GetWaitForSeconds(ArcSeconds);
            }
        }
        finally
        {
            request.Unload();
        }
        callback?.Invoke();
    }

    /// <param name="skinIconName">A picture of the content server, by its key.</param>
    /// <param name="startPos">In the content layer.</param>
    public IEnumerator PlayIncreaseAnimatWithSkin(int increaseNum, string skinIconName, Node? destTrans, Action? iconAction, Action? callback, Vec2 startPos)
    {
        Node? original = null;
        yield return CreateIconGO(skinIconName, icon => original = icon);
        if (original?.Get<Image>()?.Sprite is { } sprite && destTrans.IsAlive())
        {
            yield return null;
            AudioPlayer.Play(AudioNames.TournamentScoreGain);
            for (int i = 0; i < increaseNum; i++)
            {
                ShowFlyAnimation(PlaceCopy(IconOf(sprite), i), destTrans, iconAction, startPos);
                yield return Yielders.GetWaitForSeconds(SkinIconInterval);
            }
            yield return Yielders.GetWaitForSeconds(SkinIconRest);
        }
        callback?.Invoke();
        original?.Destroy();
    }

    private static Node PlaceCopy(Node copy, int index)
    {
        copy.Name = "flyGO_" + index;
        copy.SetParent(Global.Canvas.Content.Node);
        copy.SetAsLastSibling();
        (copy.LocalPosition, copy.Scale) = (0, 1);
        return copy;
    }

    /// <summary>Hands over a new picture, or nothing when it cannot be had.</summary>
    public IEnumerator CreateIconGO(string iconName, Action<Node?> callback)
    {
        string fileName = I18NManager.Instance.QueryCdnImageUrl(iconName);
        if (!IsPictureName(fileName))
        {
            callback(null);
            yield break;
        }
        bool isDone = false;
        DownloadHelper.DownloadTexture(GameConfig.GetCdnImageUrl(fileName, GameConfig.DefaultDirectoryName), texture =>
        {
            isDone = true;
            callback(texture == null ? null : IconOf(Sprite.Of(texture, iconName)));
        }, DownloadSeconds, 1);
        yield return Wait.Until(() => isDone);
    }

    /// <summary>The name comes from a downloaded text and becomes part of an address.</summary>
    private static bool IsPictureName(string name) => name.Length > 0 && Array.TrueForAll(name.Split('.'), static part => part.Length > 0)
        && name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-' or '.');

    private static Node IconOf(Sprite sprite)
    {
        var icon = new Node("Icon");
        var image = icon.Add<Image>();
        (image.Sprite, image.RaycastTarget) = (sprite, false);
        image.SetNativeSize();
        return icon;
    }

    /// <summary>One icon in a high arc, shrinking on the way; it is gone when it arrives.</summary>
    /// <param name="startPos">Where it begins beside its anchors; zero for the usual place.</param>
    public void ShowFlyAnimation(Node flyGo, Node? destTrans, Action? callback, Vec2 startPos)
    {
        if (!destTrans.IsAlive())
        {
            Debug.Log("dest is not found!");
            flyGo.Destroy();
            callback?.Invoke();
            return;
        }
        FlyArc(flyGo, destTrans, startPos).OnGone(() =>
        {
            flyGo.Destroy();
            callback?.Invoke();
        });
    }

    internal static Tween FlyArc(Node icon, Node destination, Vec2 start)
    {
        if (start == Vec2.Zero)
            start = (0, 100);
        var end = icon.Parent!.WorldToLocal(destination.Position);
        Vec2[] points = [start, (start.X + (end.X - start.X) * 0.35f, end.Y + 200), end];
        icon.AnchoredPosition = start;
        return Tween.Value(0, 1, ArcSeconds, t =>
        {
            icon.AnchoredPosition = Engine.Bezier.At(points, t);
            icon.Scale = 1 - 0.5f * t;
        }, Ease.OutSine, icon);
    }
}
