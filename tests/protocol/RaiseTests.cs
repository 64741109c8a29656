namespace Snoutkin.Protocol.Tests;

public class RaiseTests
{
    [Theory]
    [InlineData(50, 60, 90)]
    [InlineData(33, 60, 80)]    // 79.8
    [InlineData(20, 25, 30)]    // no part of a point too many
    [InlineData(0, 7, 7)]
    public void MembersHaveSoManyPerCentMore(long percent, long usual, long expected) => Assert.Equal(expected, Raise.By(percent, usual));
}
