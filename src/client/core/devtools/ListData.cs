namespace Snoutkin.Client;

/// <summary>A group of commands, or a command with its hint.</summary>
internal readonly record struct ListData(int cmd, string name, bool isOpen, string tips, List<ListData> sublist);

/// <summary>A command that this client runs by itself.</summary>
internal readonly record struct ClientTool(string subcmd, string tips, Action<string> callback);
