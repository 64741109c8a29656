/*
 * Gives things that hang on an entrance's icon a common frame: the life-cycle methods are sealed
 * and pass on to empty hooks, which a subclass overrides as it needs.
 */
namespace Snoutkin.Client;

/// <summary>Something that hangs on an entrance's icon.</summary>
public abstract class MainEntranceHangItemBase : Component
{
    /// <summary>
    /// Null until SetupEntranceItem has been called; a hook that may run earlier must check it.
    /// </summary>
    protected MainEntranceItem? _attachEntranceItem;

    public void SetupEntranceItem(MainEntranceItem item) => _attachEntranceItem = item;

    protected sealed override void Awake() => OnAwake();
    protected sealed override void Start() => OnStart();
    protected sealed override void OnEnable() => OnItemEnable();
    protected sealed override void OnDisable() => OnItemDisable();
    protected sealed override void OnDestroy() => OnItemDestroy();

    protected virtual void OnAwake() { }
    protected virtual void OnStart() { }
    protected virtual void OnItemEnable() { }
    protected virtual void OnItemDisable() { }
    protected virtual void OnItemDestroy() { }
    protected virtual void OnAttachingPointActive() { }
}

public sealed record MainEntranceHangItemInfo(string EntranceActivityName, Node HangItemGO);
