/*
 * Starts a server in this process, logs the client in over HTTP, opens the game socket and sends
 * the same small request again and again, each after the last has finished. The whole series runs
 * twice: the first pass warms everything up, and the second gives the times and shows what
 * requests leave behind. RunUntil drives the client's frames throughout, as replies are taken up
 * only there.
 */
using System.Diagnostics;
using Snoutkin.Client;
using Snoutkin.Engine;
using Snoutkin.Protocol;
using Snoutkin.Server;

namespace Snoutkin.Benchmark;

/// <summary>Small requests through cipher, socket and handler and back, over the loopback address.</summary>
internal static class NetworkMeasurement
{
    private const int Requests = 10_000;

    public static async Task Run(Report report)
    {
        string folder = Directory.CreateTempSubdirectory("snoutkin-benchmark-").FullName;
        await using (var server = await GameServer.Start(new ServerOptions { DataFolder = folder, Port = 0, Delay = false, Neighbours = false }))
            Measure(report, server);
        Directory.Delete(folder, recursive: true);
    }

    private static void Measure(Report report, GameServer server)
    {
        BuiltInText.Replace(nameof(GameSettings), """{"cgiType":3}""");
        GameConfig.CgiBaseUrl = server.Address;
        int toasts = 0;
        Action<LogLine> count = line => toasts += line.Text.Contains("toast:") ? 1 : 0;
        // The delegate is kept in a variable because the same one has to be removed at the end.
        Log.Received += count;
        Client.Debug.enabled = false;
        new Node("GameManager", Stage.Root).Add<GameManager>();
        var login = HTTP.SendRequest(URLs.AccSrvPreLogin, new AccPreLoginReq { DeviceID = "benchmark" });
        RunUntilDone(CoroutineProxy.Start(login));
        // The answer must be stored before the socket connects, so the request is first run to its
        // end.
        GameManager.Instance.accPreLogin = login.GetProtoData(AccPreLoginRsp.Parser)!;
        bool isOpen = false;
        var socket = GameManager.Instance.gameSocket;
        socket.Connect(_ => isOpen = true);
        RunUntil(() => isOpen);

        var times = new double[Requests];
        Ask(times);
        // Read after the first pass, so what is created only once does not count as left behind.
        // The second pass reuses the array and adds none of its own.
        long memory = GC.GetTotalMemory(forceFullCollection: true);
        int routines = Routines.Count;
        Ask(times);
        // Lost requests are infinite and sort to the end: with more than half of them lost, the
        // median is infinite too.
        Array.Sort(times);
        report.Add("small request, median", times[Requests / 2], "ms", 1);
        Report.Note($"99 of 100 took at most {times[Requests * 99 / 100]:0.###} ms: other programs' work shows here");
        report.Add($"requests lost of {Requests}", times.Count(double.IsPositiveInfinity), "", 0);
        report.Add("memory left behind", (GC.GetTotalMemory(forceFullCollection: true) - memory) / 1024.0, "KB", 64);
        report.Add("routines left behind", Routines.Count - routines, "", 0);
        // A forgotten handler would give up now and say so.
        for (int i = 0; i < 12 * GameTime.FramesPerSecond; i++)
            Stage.Step();
        report.Add("handlers left behind", toasts, "", 0);

        socket.EndSession();
        Stage.Reset();
        Log.Received -= count;
    }

    private static void Ask(double[] times)
    {
        for (int i = 0; i < times.Length; i++)
        {
            bool hasAnswer = false;
            long start = Stopwatch.GetTimestamp();
            var request = CoroutineProxy.Start(GameSocket.SendProto((int)CMD.FunctionCardInfoReq, new FunctionCardInfoReq(), (_, reply) => hasAnswer = reply != null));
            RunUntilDone(request);
            // A request that finishes with a null reply, or without its callback, counts as lost.
            times[i] = hasAnswer ? Stopwatch.GetElapsedTime(start).TotalMilliseconds : double.PositiveInfinity;
        }
    }

    private static void RunUntilDone(Routine routine) => RunUntil(() => routine.IsDone);

    /// <summary>Runs a frame as soon as something has arrived: the wait for the next frame is no work.</summary>
    private static void RunUntil(Func<bool> isOver)
    {
        while (!isOver())
        {
            long start = Stopwatch.GetTimestamp();
            // Spins instead of sleeping, as a sleep could last longer than the request itself.
            // After 20 ms a frame runs even without work, so that routines and timeouts go on.
            while (!MainThread.HasWork && Stopwatch.GetElapsedTime(start).TotalMilliseconds < 20)
                Thread.SpinWait(20);
            Stage.Step();
        }
    }
}
