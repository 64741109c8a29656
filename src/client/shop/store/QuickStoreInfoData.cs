namespace Snoutkin.Client;

/// <summary>What is missing, and where the player noticed it.</summary>
/// <param name="PropertyName">The key of the property.</param>
/// <param name="ExpectValue">How much more the player needs.</param>
/// <param name="ReportParamsList">Three numbers of that place.</param>
/// <param name="Callback">Run when the player leaves without buying.</param>
public sealed record QuickStoreInfoData(string PropertyName, long ExpectValue, List<string> ReportParamsList, Action? Callback);
