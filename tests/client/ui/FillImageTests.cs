using System.Globalization;
using SkiaSharp;
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

public sealed class FillImageTests : PictureTest
{
    private readonly Node _scene;

    public FillImageTests() => _scene = ShowTemplate("Bars");

    /// <summary>The filling is 100 long, its ends 16.</summary>
    [Theory]
    [InlineData(-.1f, 0, 0)]
    [InlineData(.08f, 8, 3)]                // inside the rounded end
    [InlineData(.5f, 50, 6)]
    [InlineData(.84f, 84, 9)]
    [InlineData(1, 100, 9)]
    [InlineData(3, 100, 9)]
    public void TheFillingIsCutWhereItStops(float amount, float length, int cells)
    {
        var image = _scene.FindDeep("Plain")!.Get<UIFillSlicedImage>()!;
        var mesh = image.Node.Add<MeshReader>();
        image.sliceFillAmount = amount;
        Frame();
        Assert.Equal(cells, mesh.Quads);
        Assert.Equal(length, mesh.Right - mesh.Left, .01f);
        int read = mesh.Times;
        image.sliceFillAmount = amount;
        Frame();
        Assert.Equal(read, mesh.Times);
    }

    [Fact]
    public void EndsThatDoNotFitShrinkTogether()
    {
        var image = _scene.FindDeep("Plain")!.Get<UIFillSlicedImage>()!;
        var mesh = image.Node.Add<MeshReader>();
        image.Node.Width = 20;
        Frame();
        Assert.Equal((-10, 10), (mesh.Left, mesh.Right));
    }

    [Theory]
    [InlineData("Bar", "Running")]
    [InlineData("CutBar", "Cut")]
    public void BarsAreFilledAsFarAsTheySay(string template, string column)
    {
        float[] amounts = [0, .03f, .1f, .5f, .9f, .97f, 1], places = [.06f, .2f, .8f];
        var bars = new List<Node>();
        foreach (float amount in amounts)
        {
            var bar = ((InnerTemplate)_scene.FindDeep(template)!.Components[0]).Template.Create(_scene.FindDeep(column));
            bar.GetInChildren<UIFillSlicedImage>()!.sliceFillAmount = amount;
            bar.GetInChildren<Text>()!.Content = amount.ToString("P0", CultureInfo.InvariantCulture);
            bars.Add(bar);
        }
        string picture = $"bars-{column}";
        SavePicture(picture);
        SKColor ColorOf(Node bar, float place) =>
            ColorIn(picture, EngineRun.PlaceOf(bar).X + (place - .5f) * bar.Width, EngineRun.PlaceOf(bar).Y);
        foreach (var (bar, amount) in bars.Zip(amounts))
            Assert.Equal(places.Select(place => place < amount), places.Select(place => ColorOf(bar, place) != ColorOf(bars[0], place)));
    }
}

/// <summary>Looks at what a picture turned itself into.</summary>
public sealed class MeshReader : MeshEffect
{
    public int Times { get; private set; }
    public int Quads { get; private set; }
    public float Left { get; private set; }
    public float Right { get; private set; }

    public override void ModifyMesh(Span<Vertex> vertices)
    {
        Times++;
        Quads = vertices.Length / 4;
        (Left, Right) = vertices.Length == 0 ? (0, 0) : (float.MaxValue, float.MinValue);
        foreach (var vertex in vertices)
            (Left, Right) = (Math.Min(Left, vertex.Position.X), Math.Max(Right, vertex.Position.X));
    }
}
