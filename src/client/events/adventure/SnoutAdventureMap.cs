/*
 * Lays out the stops, marks the way already travelled and moves the boat. InitView creates the
 * stop items on its first run and updates them on later ones. PlaceTraveller sets the boat down at
 * the player's stop without a journey; SailOn then takes it from the stop kept in _berth to the
 * present one, leg by leg.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The stops of the voyage, the way between them, and the boat.</summary>
public sealed class SnoutAdventureMap : Component
{
    public const float SailSeconds = 1.8f;

    /// <summary>Where the boat lies beside a stop, and its way to the next one; on the left side of the map.</summary>
    private static readonly Vec2 s_berth = new(126, -60);
    private static readonly Vec2[] s_bends = [new(196, -92), new(264, -24), new(254, 78)];

    [Child("Map")] private Node _map = null!;
    [Child("Map/Lines")] private Node _linesGO = null!;
    [Child("Map/Slots")] private Node _slotItems = null!;
    [Child("Map/Boat")] private Node _boat = null!;
    [Child("Map/Boat/Figure")] private Node _figure = null!;
    [Child("Gate")] private Template _gatePrefab = null!;
    [Child("Box")] private Template _boxPrefab = null!;
    [Child("Safe")] private LayoutElement _leSafeArea = null!;
    /// <summary>
    /// An item's index equals its slot's index, and InitView relies on that.
    /// </summary>
    private readonly List<Component?> slotItemList = [];
    private int _berth;

    private static SnoutAdventureData Adventure => SnoutAdventureMgr.Instance.AdventureData!;

    protected override void Awake()
    {
        // Turns the strip above the safe area into canvas units: with a top of 1900 on a screen
        // 2000 high and a canvas of 1000, the height is 50.
        if (SafeAreaAdaptiver.HasDangerArea)
            _leSafeArea.PreferredHeight = (1 - SafeAreaAdaptiver.SafeArea.Top / Utils.GetResolution().Y) * Global.CanvasSize.Y;
    }

    public void InitView()
    {
        for (int i = 0; i < _linesGO.Children.Count; i++)
            _linesGO.Children[i].Find("Done")!.SetActive(i < Adventure.CurPos);
        for (int i = 0; i < Math.Min(_slotItems.Children.Count, Adventure.StepItemList.Count); i++)
        {
            var step = Adventure.StepItemList[i];
            // True only for a slot that has not been handled yet, so nothing is created twice.
            if (i == slotItemList.Count)
                CreateSlotItem(step, _slotItems.Children[i]);
            else if (slotItemList[i] is SnoutAdventureGateItem gate && step is SnoutAdventureGateItemData gateData)
                gate.SetData(gateData);
            else if (slotItemList[i] is SnoutAdventureTreasureBoxItem box && step is SnoutAdventureTreasureBoxData boxData)
                box.SetData(boxData);
        }
    }

    /// <summary>Stops of an unknown kind leave their place empty.</summary>
    public void CreateSlotItem(SnoutAdventureStepItemData itemData, Node parent)
    {
        Component? item = null;
        if (itemData is SnoutAdventureGateItemData gate)
        {
            var made = _gatePrefab.Create<SnoutAdventureGateItem>(parent);
            made.SetData(gate);
            item = made;
        }
        else if (itemData is SnoutAdventureTreasureBoxData { Type: SnoutAdventurePosType.Box } box)
        {
            var made = _boxPrefab.Create<SnoutAdventureTreasureBoxItem>(parent);
            made.SetData(box);
            item = made;
        }
        // An unknown kind is stored as null; without that entry, the following items would slip
        // one index down.
        slotItemList.Add(item);
    }

    /// <summary>
    /// Without a matching step the index is -1, which gives null, and the map then scrolls to the
    /// top.
    /// </summary>
    private Node? CurrentSlot => _slotItems.Children.ElementAtOrDefault(Adventure.StepItemList.FindIndex(static step => step.Index == Adventure.CurPos));

    /// <summary>What brings the player's stop into view: 1 is the top.</summary>
    public float GetScrollToNormalizedPos() => CurrentSlot is { } slot ? slot.AnchoredPosition.Y / _map.Height : 1;

    private Vec2 At(int stop, Vec2 offset)
    {
        var slot = _slotItems.Children[stop].LocalPosition;
        // Offsets are mirrored for stops on the right. The berth (126, -60) beside a slot at (200,
        // 300) is (74, 240); beside one at (-200, 300) it is (-74, 240).
        return slot + (slot.X > 0 ? -offset.X : offset.X, offset.Y);
    }

    /// <summary>
    /// Past the last slot the boat stays at the last one. At least one slot must exist, since Clamp
    /// throws when its upper bound is below the lower.
    /// </summary>
    private int Goal => Math.Clamp(Adventure.CurPos, 0, _slotItems.Children.Count - 1);

    public void PlaceTraveller()
    {
        _berth = Goal;
        _boat.LocalPosition = At(_berth, s_berth);
        Turn(_berth);
    }

    /// <summary>It looks to where it will go next.</summary>
    private void Turn(int stop) => _figure.Scale = (_slotItems.Children[stop].LocalPosition.X > 0 ? -1 : 1, 1);

    /// <summary>From stop to stop, as far as the player has come.</summary>
    public IEnumerator SailOn()
    {
        // Goal is read anew before each leg, so progress made during the journey is sailed too.
        // From berth 1 with CurPos 3 it goes to 2, then to 3. It never sails back.
        while (_berth < Goal)
        {
            AudioPlayer.Play("Assets/Audio/SnoutAdventure/Sail");
            Turn(_berth);
            // The bends are mirrored by the side of the stop being left; only the last point
            // belongs to the next stop.
            Vec2[] way = [At(_berth, s_berth), .. s_bends.Select(bend => At(_berth, bend)), At(_berth + 1, s_berth)];
            yield return _boat.Follow(way, SailSeconds, Ease.InOutSine);
            // Raised only after the leg is done, so the next leg starts where this one ended.
            _berth++;
            Turn(_berth);
        }
        // Reached without any leg as well: the boat is then just set on its berth, with the
        // landing sound.
        _boat.LocalPosition = At(_berth, s_berth);
        AudioPlayer.Play("Assets/Audio/SnoutAdventure/Land");
        (slotItemList.ElementAtOrDefault(_berth))?.Node.PunchScale(.12f, .6f, 3);
    }
}
