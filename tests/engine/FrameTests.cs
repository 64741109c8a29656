/*
 * Measures what a running frame costs and which frames are due. The first test builds a crowded
 * scene of sliced images, outlined texts, a clip, a mask and a group, then turns it for many
 * frames and demands that the thread allocates nothing. The second feeds clock readings to one
 * pacer and compares its answers.
 */
using SkiaSharp;

namespace Snoutkin.Engine.Tests;

public sealed class FrameTests : PictureTest
{
    [Fact]
    public void ASteadyFrameMakesNoGarbage()
    {
        var sprite = Paint(64, 64, c => c.Clear(SKColors.Gold), new Border(10, 10, 10, 10));
        var wheel = Place(320, 570, 500, 500);
        for (int i = 0; i < 200; i++)
        {
            // Twenty columns 25 apart and rows 50 apart: i = 47 lands at (175, 100) in the wheel.
            var node = Place(i % 20 * 25, i / 20 * 50, 24, 40, wheel);
            var image = node.Add<Image>();
            (image.Sprite, image.Type) = (sprite, ImageType.Sliced);
            if (i % 4 == 0)
                Write(Place(12, 20, 24, 20, node), $"{i}", 16).Node.Add<Outline>();
        }
        wheel.Add<RectClip>();
        var mask = Place(100, 100, 100, 100, wheel);
        mask.Add<Image>().Sprite = sprite;
        mask.Add<Mask>();
        Place(50, 50, 100, 100, mask).Add<Image>();
        wheel.Add<Group>().Alpha = .9f;
        void Run(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                wheel.Rotation += 1;
                Stage.Step();
                Window.Show();
            }
        }
        // These frames lie before the first reading, so what is allocated only once, on first use,
        // does not count.
        Run(60);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run(90);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Empty(Failures);
    }

    [Theory]
    [InlineData(new[] { 0, 22, 45, 67 }, new[] { 1, 0, 2, 1 })]
    [InlineData(new[] { 0, 70, 89, 90 }, new[] { 1, 3, 1, 0 })]      // a short hitch is made up for
    [InlineData(new[] { 0, 2000, 2010, 2023 }, new[] { 1, 5, 0, 1 })] // of a long one only a little
    public void RunsTheFramesThatAreDue(int[] milliseconds, int[] frames)
    {
        // One pacer serves the whole row, since each answer depends on the readings before it.
        // Readings become nanoseconds.
        var pacer = new FramePacer();
        Assert.Equal(frames, milliseconds.Select(ms => pacer.Due(ms * 1_000_000L)));
    }
}
