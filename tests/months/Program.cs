using System.Globalization;
using Snoutkin.Months;

// dotnet run -c Release --project tests/months                 ten weeks of four kinds of player, beside what they should be like
// dotnet run -c Release --project tests/months -- regular 7    one life in full: islands, where energy and coins came from, each run of each event
const int Days = 70;
int[] seeds = [1, 3];

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
// The servers keep some threads waiting for each life.
ThreadPool.SetMinThreads(32, 8);
if (args is [var name, var number])
{
    Console.WriteLine((await Live(Goals.Players.First(player => player.Name == name).Style, int.Parse(number))).Report());
    return 0;
}
var lives = new System.Collections.Concurrent.ConcurrentBag<(string Name, LongGame Life)>();
await Parallel.ForEachAsync(Goals.Players.SelectMany(_ => seeds, static (player, seed) => (player, seed)), new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) },
    async (one, _) => lives.Add((one.player.Name, await Live(one.player.Style, one.seed))));
return Goals.Print(lives.ToLookup(static one => one.Name, static one => one.Life)) ? 0 : 1;

static Task<LongGame> Live(Style style, int seed) => LongGame.Live(style, seed, Days, goesOn: true);
