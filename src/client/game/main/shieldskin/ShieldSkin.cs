/*
 * Builds a shield under the root node from its skin's template. SetData empties the root and
 * starts SetupShield, which checks the configuration, downloads the bundle and loads the template.
 * The callback hears true after creation and false after a failure, but nothing when another skin
 * was asked for meanwhile.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shows one shield in its skin.</summary>
public sealed class ShieldSkin : Component
{
    [Child("Root")] private Node _itemRoot = null!;
    /// <summary>
    /// The skin asked for last; SetupShield compares it with its own id to drop a result that comes
    /// too late.
    /// </summary>
    private int _shown;

    private static ShieldSkinMgr Mgr => ShieldSkinMgr.Instance;

    public void SetData(int skinId, Action<bool>? callBack = null)
    {
        _itemRoot.DestroyChildren(now: true);
        _shown = skinId;
        CoroutineProxy.Start(SetupShield(skinId, callBack));
    }

    public IEnumerator SetupShield(int id, Action<bool>? callBack)
    {
        // Waits first, so the callback does not run inside SetData, even for an unknown skin.
        yield return null;
        if (Mgr.Data.Find(id) == null)
        {
            Fail($"[ShieldSkin] DownloadShieldSkinId {id} failed! This skin configuration is not available", callBack);
            yield break;
        }
        bool isThere = false;
        yield return Mgr.DownloadShield(id, isOk => isThere = isOk, DownloadPriority.Default, 3);
        if (!isThere)
        {
            Fail($"[ShieldSkin] DownloadShieldSkinId {id} failed!", callBack);
            yield break;
        }
        Template? template = null;
        yield return Mgr.LoadShieldTemplate(id, loaded => template = loaded);
        if (template == null)
        {
            Fail($"[ShieldSkin] DownloadShieldSkinId {id} failed!  obj is Null", callBack);
            yield break;
        }
        // Meanwhile the place may be gone, or show another skin.
        if (!this.IsAlive() || _shown != id)
            yield break;
        // Emptied again because two calls with the same id both pass the check above; without this
        // the second would add another shield on top of the first.
        _itemRoot.DestroyChildren(now: true);
        template.Create(_itemRoot);
        callBack?.Invoke(true);
    }

    private static void Fail(string reason, Action<bool>? callBack)
    {
        Debug.LogError(reason);
        callBack?.Invoke(false);
    }

    public void SetStatus(bool isColorful) => Utils.SetGreyStatusRecursively(Node, isColorful);
}
