using System.Collections;

namespace Snoutkin.Client;

/// <summary>Keeps copies of a template for things that come and go often.</summary>
/// <param name="template">What it copies.</param>
/// <param name="size">Most idle copies that are kept.</param>
/// <param name="autoRecycle">The pool remembers what it hands out and takes all of it back at once.</param>
/// <param name="dontDestoryOnLoad">The idle copies lie with those that outlive a scene.</param>
public sealed class ObjectPool(Template template, int size, bool autoRecycle, bool dontDestoryOnLoad = false)
{
    private static CoroutineBehaviour? s_host, s_lastingHost;

    private readonly List<Node> list = [];
    private readonly List<Node>? usingList = autoRecycle ? [] : null;
    private Node? mPool;

    public Action<Node>? OnRetrive { get; set; }
    public Action<Node>? OnRecycle { get; set; }

    /// <summary>Copies made so far.</summary>
    public int instantiatedCount { get; private set; }

    public CoroutineBehaviour poolInstance => dontDestoryOnLoad
        ? HostIn(ref s_lastingHost, "UndestoryObjectPool")
        : HostIn(ref s_host, nameof(ObjectPool));

    public Node pool => mPool.IsAlive() ? mPool : mPool = new Node(template.Name, poolInstance.Node);

    private static CoroutineBehaviour HostIn(ref CoroutineBehaviour? slot, string name)
    {
        if (!slot.IsAlive())
            slot = new Node(name, Stage.Root).Add<CoroutineBehaviour>();
        return slot;
    }

    public Node Retrive() => Retrive(out _);

    /// <summary>A copy that was used before still lies under the pool: the caller moves it.</summary>
    public Node Retrive(out bool isInstantiate)
    {
        var go = TakeIdle();
        isInstantiate = go == null;
        if (go == null)
        {
            instantiatedCount++;
            go = template.Create(Stage.Root);
        }
        OnRetrive?.Invoke(go);
        usingList?.Add(go);
        return go;
    }

    private Node? TakeIdle()
    {
        while (list.Count > 0)
        {
            var go = list[0];
            list.RemoveAt(0);
            if (!go.IsAlive())
                continue;
            go.SetActive(true);
            return go;
        }
        return null;
    }

    public void Recycle(Node? go)
    {
        if (CanTakeOne())
            TakeBack(go);
    }

    public void Recycle()
    {
        if (usingList == null)
        {
            Debug.LogError("This pool is not Auto Recycle. Call ObjectPool.Recycle(go).");
            return;
        }
        foreach (var go in usingList)
            TakeBack(go);
        usingList.Clear();
    }

    /// <summary>Takes the copy back as soon as it has been switched off.</summary>
    public void RecycleOnDeactive(Node go)
    {
        if (CanTakeOne())
            poolInstance.StartRoutine(WaitAndTakeBack(go));
    }

    private IEnumerator WaitAndTakeBack(Node go)
    {
        yield return null;
        yield return Wait.While(() => go.IsAlive() && go.IsActive);
        TakeBack(go);
    }

    private bool CanTakeOne()
    {
        if (usingList != null)
            Debug.LogError("This pool is Auto Recycle. Call ObjectPool.Recycle().");
        return usingList == null;
    }

    private void TakeBack(Node? go)
    {
        if (go == null || list.Contains(go))
            return;
        OnRecycle?.Invoke(go);
        if (!go.IsAlive())
            return;
        if (list.Count >= size)
        {
            go.Destroy();
            return;
        }
        go.SetActive(false);
        go.SetParent(pool);
        list.Add(go);
    }

    /// <summary>Makes copies before they are needed, one a frame, until there are so many in all.</summary>
    public IEnumerator Instantiate(int count)
    {
        while (instantiatedCount < Math.Min(count, size))
        {
            instantiatedCount++;
            var go = template.Create();
            go.SetActive(false);
            go.SetParent(pool);
            list.Add(go);
            yield return null;
        }
    }

    public void Destroy()
    {
        list.ForEach(static go => go.Destroy());
        usingList?.ForEach(static go => go.Destroy());
        mPool?.Destroy();
        (OnRetrive, OnRecycle) = (null, null);
    }
}
