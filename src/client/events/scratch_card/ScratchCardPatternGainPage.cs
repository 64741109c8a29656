/*
 * Lays out the patterns won by a play and flies their icons to the pattern rows. Show fills the
 * slots and waits for _isShowDone; a tap runs GoOn and PlayHide, which ends in Leave, and Leave
 * sets the flag that lets Show return. Init must come before Show, since without its rows no
 * pattern is known and Show returns at once.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shows what the cards had on them; a tap sends it all to the patterns.</summary>
public sealed class ScratchCardPatternGainPage : Component
{
    [Child("Mask")] private Button _maskGo = null!;
    [Child("Tips")] private Node _tipsGo = null!;
    [Child("Single")] private Node _singleItemTrans = null!;
    [Child("Multi")] private Node _multiItemTrans = null!;
    [Child] private ClipPlayer _anim = null!;
    /// <summary>
    /// Filled by Show and read by PlayHide; the ids have passed the row check, so the lookup there
    /// finds them.
    /// </summary>
    private readonly List<(int Id, Node Slot)> _showing = [];
    private Dictionary<int, ScratchCardPatternItem> _patternItemDict = [];
    private Func<int, Sprite?> _getPatternIconSprite = static _ => null;
    private bool _isShowDone;

    protected override void Awake() => _maskGo.OnClick += GoOn;

    public void Init(Dictionary<int, ScratchCardPatternItem> rows, Func<int, Sprite?> getPatternIconSprite) =>
        (_patternItemDict, _getPatternIconSprite) = (rows, getPatternIconSprite);

    public IEnumerator Show(List<int> gainPatternList)
    {
        // The server may know patterns that this window has no row for.
        var known = gainPatternList.FindAll(_patternItemDict.ContainsKey);
        if (known.Count == 0)
            yield break;
        Node.SetActive(true);
        // PlayHide switched mask and tips off, so they are needed again for the next show.
        _maskGo.Node.SetActive(true);
        _tipsGo.SetActive(true);
        _isShowDone = false;
        _showing.Clear();
        bool isMulti = known.Count > 1;
        _singleItemTrans.SetActive(!isMulti);
        _multiItemTrans.SetActive(isMulti);
        var slots = (isMulti ? _multiItemTrans : _singleItemTrans).Children;
        // With 3 patterns and 5 slots, slots 0 to 2 are filled and 3 and 4 hidden.
        for (int i = 0; i < slots.Count; i++)
        {
            slots[i].SetActive(i < known.Count);
            if (i >= known.Count)
                continue;
            _showing.Add((known[i], slots[i]));
            slots[i].Find("Icon")!.Get<Image>()!.Sprite = _getPatternIconSprite(known[i]);
        }
        _anim.Play(isMulti ? "PatternGain_ShowMulti" : "PatternGain_ShowSingle");
        yield return Wait.Until(() => _isShowDone);
    }

    public void GoOn() => StartRoutine(PlayHide());

    /// <summary>Ends a show that nobody sees any more.</summary>
    public void Leave()
    {
        _isShowDone = true;
        Node.SetActive(false);
    }

    private IEnumerator PlayHide()
    {
        GameStateMgr.Instance.InputEnabled.SetValue(false, GameStateChannel.ScratchCard);
        try
        {
            // Counts the icons still flying. PlayGain must call its callback for each, or the wait
            // below never ends and input stays disabled.
            int left = _showing.Count;
            AudioPlayer.Play(AudioNames.MissionIconFly);
            // Off at once, so that a second tap cannot start another hide.
            _maskGo.Node.SetActive(false);
            _tipsGo.SetActive(false);
            foreach (var (id, slot) in _showing)
            {
                // Copied before the slot is hidden, so that the copy can fly on while the slot is
                // off.
                var icon = CopyOf(slot.Find("Icon")!);
                slot.SetActive(false);
                StartRoutine(_patternItemDict[id].PlayGain(icon, () => left--));
            }
            yield return Wait.Until(() => left <= 0);
        }
        finally
        {
            // In a finally block, so that an exception in the flight does not leave the input
            // disabled.
            GameStateMgr.Instance.InputEnabled.SetValue(true, GameStateChannel.ScratchCard);
        }
        Leave();
    }

    private Node CopyOf(Node icon)
    {
        // The copy hangs on the page's parent, so it stays visible when the page goes off.
        // Dividing by the parent's scale keeps its size: a world scale of 1.5 under a parent of
        // 0.5 needs a local 3. Only X is used, so the parent has to be scaled evenly.
        var copy = new Node("FlyIcon", Node.Parent) { Position = icon.Position, Scale = icon.WorldScale / Node.Parent!.WorldScale.X };
        copy.SetSize(icon.Size);
        var image = copy.Add<Image>();
        (image.Sprite, image.RaycastTarget) = (icon.Get<Image>()!.Sprite, false);
        return copy;
    }
}
