/*
 * Drives a ClipPlayer on a small tree of nodes with clips written as XML in the test itself. The
 * constructor gathers completed clips (name and a full stop) and events (name, or name=text) in
 * one list, so a single string shows what came and in which order. The tests then turn frames and
 * compare that string with the pose of the lid. AwaitedClips is static and is emptied again in
 * Dispose.
 */
using System.Xml.Linq;

namespace Snoutkin.Engine.Tests;

public sealed class ClipTests : IDisposable
{
    /// <summary>
    /// The clip open lasts .4 seconds and goes on to stay by itself. Its event fly is missing
    /// although the constructor declares it as awaited, and no clip late exists; the tests count on
    /// both.
    /// </summary>
    private const string Box = """
        <Clips>
          <Mix from="idle" to="open" seconds=".2"/>
          <Clip name="idle"><Part name="lid" rotation="0: 0; .5: 10 Linear; 1: 0 Linear"/></Clip>
          <Clip name="open" next="stay">
            <Part name="lid" rotation="0: 0; .4: 90 Linear" move="0: 0; .4: 0 50 Linear" scale="0: 1; .2: 2 hold" alpha="0: 1; .4: 0 Linear"/>
            <Event at=".2" name="go" text="coins"/>
          </Clip>
          <Clip name="stay" seconds="9"><Part name="lid" rotation="90"/></Clip>
          <Clip name="blink"><Part name="eye" pictures="a b c" every=".1"/></Clip>
        </Clips>
        """;

    private readonly EngineRun _run = new();
    private readonly ClipPlayer _player;
    private readonly Node _lid;
    private readonly List<string> _notes = [];

    public ClipTests()
    {
        // Each line names an asset, a clip and the events somebody waits for. It stands before the
        // data is read and the clips are played.
        AwaitedClips.Current = AwaitedClips.Parse("Assets/Box open go fly  # the reward starts here\nAssets/Box late gone");
        var box = new Node("Box", Stage.Root);
        // The lid does not rest at zero, so the tests can tell whether a clip adds to the resting
        // pose or replaces it.
        _lid = new Node("lid", new Node("body", box)) { AnchoredPosition = (7, 0), Scale = .5f };
        _player = box.Add<ClipPlayer>();
        _player.Data = ClipData.Read("Assets/Box", "Box.clip.xml", XElement.Parse(Box));
        _player.OnComplete = name => _notes.Add($"{name}.");
        _player.OnEvent = (name, text) => _notes.Add(text.Length > 0 ? $"{name}={text}" : name);
    }

    public void Dispose()
    {
        _run.Dispose();
        AwaitedClips.Current = AwaitedClips.Parse("");
    }

    private string Notes => string.Join(" ", _notes);

    [Fact]
    public void PartsMoveFromWhereTheyStandAndEventsComeInTime()
    {
        _player.Play("open");
        // Nine frames are .2 seconds, half of the clip: 45 of 90 degrees, 25 of 50 upwards, alpha
        // .5. The scale of 2 multiplies the resting .5 and gives 1.
        _run.Frames(9);
        Assert.Equal("go=coins", Notes);
        Assert.Equal((45f, new Vec2(7, 25), new Vec2(1, 1), .5f),
            (MathF.Round(_lid.Rotation), new Vec2(7, MathF.Round(_lid.AnchoredPosition.Y)), _lid.Scale, MathF.Round(_lid.Get<Group>()!.Alpha, 1)));
        _run.Frames(9);
        Assert.Equal("go=coins fly open.", Notes);           // the artist forgot "fly"; nobody waits for ever
        // The clip stay sets only the rotation, so the position has gone back to its resting
        // place.
        Assert.Equal(("stay", 90f, new Vec2(7, 0)), (_player.State, _lid.Rotation, _lid.AnchoredPosition));
        _player.SetupPose();
        Assert.Equal((0f, new Vec2(.5f, .5f), false), (_lid.Rotation, _lid.Scale, _player.IsPlaying));
    }

    [Fact]
    public void LoopsReportEveryPassAndHandOverToTheQueue()
    {
        _player.Play("idle", loop: true, speed: 2);
        // At double speed a pass takes .5 seconds. 50 frames are 1.1 seconds, two passes; the 18
        // after Queue reach just past 1.5, where the third pass ends and open takes over.
        _run.Frames(50);
        Assert.Equal("idle. idle.", Notes);
        _player.Queue("open");
        _run.Frames(18);
        Assert.Equal(("idle. idle. idle.", "open"), (Notes, _player.State));
        // The way from one clip to the other is shared out over the time of their mix.
        Assert.InRange(_lid.Rotation, 0, 5);
    }

    [Fact]
    public void AListenerMayPlayStopOrDestroy()
    {
        // The handler calls back into the player in the middle of its report. After blink it plays
        // idle, after idle it plays open. The events go and fly land in the same list, so at the
        // end of open the count is 5 and the node is destroyed.
        _player.OnComplete = name =>
        {
            _notes.Add(name);
            if (_notes.Count < 3)
                _player.Play(_notes.Count == 1 ? "idle" : "open");
            else
                _player.Node.DestroyNow();
        };
        _player.Play("blink");
        _run.Seconds(3);
        Assert.Equal("blink idle go=coins fly open", Notes);
        Assert.False(_player.IsAlive());
        Assert.Empty(_run.Failures);
    }

    /// <summary>
    /// For late an event is awaited, so it is raised before the completion; nothing is awaited of
    /// nowhere, so only the completion comes. Whoever waits for either goes on.
    /// </summary>
    [Theory]
    [InlineData("late", "gone late.")]
    [InlineData("nowhere", "nowhere.")]
    public void AMissingClipEndsInTheNextFrame(string clip, string expected)
    {
        _player.Play(clip, loop: true);
        // Nothing is reported inside Play itself, so the caller can finish first. Asking for a
        // loop does not repeat the report either.
        Assert.Equal("", Notes);
        _run.Frames(5);
        Assert.Equal((expected, false, 0f), (Notes, _player.IsPlaying, _player.LengthOf(clip)));
        Assert.Contains(_run.Lines, l => l.Level == LogLevel.Warning && l.Text.Contains($"\"{clip}\""));
    }

    [Fact]
    public void ABrokenFileListsAllItsFaults()
    {
        const string broken = """
            <Clips>
              <Clip name="a" next="b"><Part name="x" scale="0: 1; 0: 2" speed="3"/><Event name="go"/></Clip>
              <Clip name="a"><Part name="x" rotation="0: 1 OutBanana"/></Clip>
            </Clips>
            """;
        // Without SetLineInfo the elements would not know their lines, and the faults could not
        // name them.
        var faults = Assert.Throws<TemplateException>(() => ClipData.Read("a", "a.clip.xml", XElement.Parse(broken, LoadOptions.SetLineInfo))).Problems;
        // All faults come in one exception, in the order in which they were found, not sorted by
        // line.
        Assert.Equal([2, 2, 3, 3, 1], faults.Select(f => f.Line));
        Assert.Contains("OutBanana is no ease", faults[2].Reason);
    }

    [Fact]
    public void AFigureBringsItsOwnPartsAndKeepsWhatHangsOnThem()
    {
        const string boat = """<Clips><Figure><Part name="hull" pos="3 4"><Part name="mast" pos="0 50"/></Part></Figure><Clip name="rock"><Part name="hull" rotation="5"/></Clip></Clips>""";
        var flag = new Node("flag");
        _player.Data = ClipData.Read("Boat", "", XElement.Parse(boat));
        _player.Attach("mast", flag);
        _player.Play("rock");
        Assert.Equal((3, 4), _player.Part("hull")!.AnchoredPosition);
        // New data replaces the parts of the old figure. The flag moves over to the new part of
        // the same name, and the old hull must be gone, which the count of children shows.
        _player.Data = ClipData.Read("Boat2", "", XElement.Parse(boat.Replace("0 50", "0 80")));
        Assert.Equal(("mast", new Vec2(0, 80)), (flag.Parent!.Name, flag.Parent.AnchoredPosition));
        Assert.Equal(2, _player.Node.Children.Count);         // body and one hull
    }
}
