namespace Snoutkin.Client;

/// <summary>A choice that drops down.</summary>
public sealed class DropDownListView : Component
{
    public string[] itemKeys = [];
}
