/*
 * Measures what the engine leaves behind rather than what it shows. One test starts and drops ten
 * thousand nodes, each with a routine, a tween and a playing clip, then asks counters and weak
 * references whether anything remains. The other lets a busy scene settle and demands that 200
 * further frames allocate not one byte on this thread.
 */
using System.Collections;
using System.Runtime.CompilerServices;
using System.Xml.Linq;

namespace Snoutkin.Engine.Tests;

/// <summary>A game runs for hours: what has ended must be gone, and a quiet frame must cost nothing.</summary>
public sealed class SteadinessTests : IDisposable
{
    private const string Clips = """<Clips><Clip name="a"><Part name="." rotation="0: 0; .1: 5; .2: 0"/><Event at=".1" name="e"/></Clip></Clips>""";

    private readonly EngineRun _run = new();

    public void Dispose() => _run.Dispose();

    private static ClipPlayer NewPlayer(Node node)
    {
        var player = node.Add<ClipPlayer>();
        player.Data = ClipData.Read("a", "", XElement.Parse(Clips));
        return player;
    }

    [Fact]
    public void TenThousandStartsAndStopsLeaveNothing()
    {
        var left = StartAndStop();
        // Destroy waits for the end of a frame, so frames must pass before anything is counted.
        _run.Frames(2);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // The second collection takes what was held only until its finalizer had run.
        GC.Collect();
        Assert.Equal((0, 0, 0), (Routines.Count, Tween.Count, Stage.Root.Children.Count));
        Assert.Equal(0, left.Count(static w => w.IsAlive));
        Assert.Empty(_run.Failures);
    }

    /// <summary>
    /// If this were inlined, its locals could live on in the caller's frame and keep the last node
    /// or tween from being collected.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private List<WeakReference> StartAndStop()
    {
        var all = new List<WeakReference>();
        for (int i = 0; i < 10_000; i++)
        {
            var node = new Node("short", Stage.Root);
            var host = node.Add<RoutineHost>();
            var player = NewPlayer(node);
            var routine = host.Begin(Forever());
            var tween = Tween.Sequence(node.MoveTo(5, 1), node.ScaleTo(2, 1)).Loop();
            player.Play("a", loop: true);
            all.Add(new WeakReference(node));
            all.Add(new WeakReference(tween));
            if (i % 100 == 0)
                _run.Frame();
            // This condition and the next give four ways to end: 0 is stopped and destroyed at
            // once, 1 is neither, 2 is only stopped first, and 3 is destroyed at once while all
            // still runs.
            if (i % 2 == 0)
            {
                routine.Stop();
                tween.Kill();
                player.Stop();
            }
            if (i % 3 == 0)
                node.DestroyNow();
            else
                node.Destroy();
        }
        return all;

        static IEnumerator Forever()
        {
            while (true)
                yield return null;
        }
    }

    [Fact]
    public void AQuietFrameMakesNoGarbage()
    {
        var list = new Node("List", Stage.Root) { SizeDelta = (300, 400) };
        var content = new Node("Content", list);
        content.Add<VerticalLayout>();
        content.Add<SizeFitter>().Height = Fit.Preferred;
        list.Add<ScrollView>();
        for (int i = 0; i < 30; i++)
        {
            var row = new Node("Row", content) { SizeDelta = (300, 50) };
            row.Add<Image>();
            row.Add<Button>();
            new Node("Text", row).Add<Text>().Content = "Row";
        }
        NewPlayer(new Node("Figure", Stage.Root)).Play("a", loop: true);
        content.Find("Row")!.RotateBy(360, 1, Ease.Linear).Loop();
        Tween.Sequence(content.ScaleTo(1.1f, .2f), Tween.Wait(.1f), content.ScaleTo(1, .2f)).Loop();
        list.Add<RoutineHost>().Begin(Blink());
        // Costs that arise only the first time fall into these frames and stay out of the count.
        _run.Frames(200);
        long before = GC.GetAllocatedBytesForCurrentThread();
        _run.Frames(200);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        static IEnumerator Blink()
        {
            // Made once before the loop, since a new wait in each round could itself count as
            // garbage.
            var wait = Wait.Seconds(.1f);
            while (true)
                yield return wait;
        }
    }
}
