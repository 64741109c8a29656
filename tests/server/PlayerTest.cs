namespace Snoutkin.Server.Tests;

/// <summary>A server of its own for each test, with somebody who has just logged in and a clock that the test turns.</summary>
public abstract class PlayerTest : IAsyncLifetime
{
    protected ManualTime Time { get; } = new();
    protected TestServer Test { get; private set; } = null!;
    protected TestClient Client { get; private set; } = null!;

    public virtual async Task InitializeAsync()
    {
        Test = await TestServer.Start(time: Time);
        Client = await TestClient.LoggedIn(Test.Server);
    }

    public async Task DisposeAsync()
    {
        Client.Dispose();
        await Test.DisposeAsync();
    }

    protected T Change<T>(Func<Player, T> change) => Test.Server.Change(Client.Uid, change);
    protected void Change(Action<Player> change) => Test.Server.Change(Client.Uid, change);
}
