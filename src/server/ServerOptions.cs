using Snoutkin.Protocol;

namespace Snoutkin.Server;

/// <summary>What whoever starts the servers can choose.</summary>
public sealed class ServerOptions
{
    public const int UsualPort = 17600;

    /// <summary>Where the players' progress is kept.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The folder that the content builder writes: bundles, their lists, pictures. Without it only the tables are served.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>One JSON file for each configuration table; they come with the program.</summary>
    public string TablesFolder { get; init; } = Path.Combine(GameFiles.Folder, "tables");

    /// <summary>The port to try first; another free one is taken when it is in use, and 0 asks for any.</summary>
    public int Port { get; init; } = UsualPort;

    /// <summary>Answer features after 0.3 to 0.6 seconds, as a network would. The wheel needs that time to reach its speed.</summary>
    public bool Delay { get; init; } = true;

    /// <summary>Let the other players attack and raid by themselves. Without it nothing happens that a test did not ask for.</summary>
    public bool Neighbours { get; init; } = true;

    /// <summary>Lead newcomers through the tutorial; without it they begin behind it.</summary>
    public bool Tutorial { get; init; }

    /// <summary>Open all features and run all events at once; newcomers begin far on, behind the tutorial.</summary>
    public bool Everything { get; init; }

    /// <summary>Two letters. Some countries have ways to pay of their own.</summary>
    public string Country { get; init; } = "US";

    /// <summary>Fixes the dice and the other players; without it every start rolls anew.</summary>
    public int? Seed { get; init; }

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Faults to begin with, in the form that <see cref="Faults.Read"/> takes.</summary>
    public string Faults { get; init; } = "";

    /// <summary>Receives one line for each thing worth knowing.</summary>
    public Action<string> Log { get; init; } = _ => { };
}
