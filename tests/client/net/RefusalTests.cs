/*
 * Looks up refusals by both roads, the language table under "ERROR." plus the code and
 * ErrorCodeHelper, and wants the same words from each, whichever enum the number comes from.
 */
namespace Snoutkin.Client.Tests;

/// <summary>A refusal is no network failure: the player reads why.</summary>
public sealed class RefusalTests : ClientTest
{
    [Theory]
    [InlineData((int)ERROR.ErrMinerLevelUpMoney, "You need more coins.")]
    [InlineData((int)ERROR.ErrPublicLocked, "This is still locked.")]
    [InlineData((int)ERROR.ErrPropsInsufficient, "You don't have enough of these.")]
    [InlineData((int)Pb.RpcError.E_TRIBE_RANK_REWARD_RECEIVED, "You already have this reward.")]
    public void BothRoadsSayTheSame(int code, string words)
    {
        Assert.Equal(words, Language.GetText("ERROR." + code));
        Assert.Equal(words, ErrorCodeHelper.GetErrorMessage(code, true));
    }

    /// <summary>
    /// Without words of its own, a code must still show its number at the end.
    /// </summary>
    [Fact]
    public void AnUnknownCodeStaysReadable() => Assert.EndsWith("(77)", ErrorCodeHelper.GetErrorMessage(77, true));
}
