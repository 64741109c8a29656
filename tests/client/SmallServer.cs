using System.Net;

namespace Snoutkin.Client.Tests;

public static class SmallServer
{
    /// <summary>Hands every call to who answers it, until the server is closed.</summary>
    public static async Task Run(HttpListener server, Func<HttpListenerContext, Task> answer)
    {
        while (server.IsListening)
        {
            HttpListenerContext call;
            try
            {
                call = await server.GetContextAsync();
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            await answer(call);
        }
    }
}
