namespace Snoutkin.Server.Tests;

public sealed class MineShaftTests
{
    /// <summary>Whatever the dice say, a miner with nothing but a shovel finds ice to begin with and gets to the box.</summary>
    [Fact]
    public void EveryShaftCanBeDugDown()
    {
        for (int seed = 0; seed < 500; seed++)
        {
            int rows = 12 + seed % 13;
            int[] cells = MineShaft.Draw(new Random(seed), rows);
            Assert.DoesNotContain(cells[..MineShaft.Columns], static cell => cell is MineShaft.Empty or MineShaft.Rock);
            Assert.False(MineShaft.IsBoxOpen(cells), $"shaft {seed} is open from the start");
            Assert.Equal(4, cells.Count(static cell => cell == MineShaft.Box));
            Assert.All(MineShaft.Encode(cells, 12), static row => Assert.InRange(row, 0, (int)Math.Pow(12, MineShaft.Columns) - 1));
            int[] dug = [.. cells.Select(static cell => cell is MineShaft.Rock or MineShaft.Box ? cell : MineShaft.Empty)];
            Assert.True(MineShaft.IsBoxOpen(dug), $"rocks close shaft {seed}");
        }
    }
}
