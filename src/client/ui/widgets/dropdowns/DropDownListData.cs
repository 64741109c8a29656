namespace Snoutkin.Client;

/// <summary>What was chosen from a drop-down list.</summary>
public sealed record DropDownListData(string content, int index);
