namespace Snoutkin.Client;

public static class Rows
{
    /// <summary>A row for each entry: missing ones are made, those too many are hidden.</summary>
    public static void Fit<TRow, TData>(this List<TRow> rows, Template template, Node parent, IReadOnlyList<TData> data, Action<TRow, TData> show) where TRow : Component
    {
        while (rows.Count < data.Count)
            rows.Add(template.Create<TRow>(parent));
        for (int i = 0; i < rows.Count; i++)
        {
            rows[i].Node.SetActive(i < data.Count);
            if (i < data.Count)
                show(rows[i], data[i]);
        }
    }
}
