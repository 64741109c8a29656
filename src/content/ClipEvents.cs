using System.Collections.Concurrent;
using System.Xml.Linq;

namespace Snoutkin.Content;

/// <summary>
/// clips.txt lists what the code waits or listens for: a line has the path of a clip file, a clip's name, and the events it
/// must send. A file that is not drawn yet is no fault; one without the events would leave a player waiting.
/// </summary>
internal static class ClipEvents
{
    private const string ListName = "clips.txt";

    public static void Check(List<SourceFile> files, ConcurrentDictionary<SourceFile, XElement> xml, ConcurrentBag<SourceProblem> problems)
    {
        if (files.Find(f => f.Path == ListName) is not { } list)
            return;
        var clips = xml.Where(x => x.Key.Kind == SourceKind.Clip).ToDictionary(x => x.Key.AssetPath, x => x);
        foreach (string line in File.ReadLines(list.FullPath))
        {
            var words = line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length < 2 || !clips.TryGetValue(words[0], out var file))
                continue;
            var clip = file.Value.Elements("Clip").FirstOrDefault(c => (string?)c.Attribute("name") == words[1]);
            if (clip == null)
            {
                problems.Add(new SourceProblem(file.Key.Path, 1, $"the code plays \"{words[1]}\", which is missing"));
                continue;
            }
            var sent = clip.Descendants("Event").Select(e => (string?)e.Attribute("name")).ToHashSet();
            foreach (string name in words.Skip(2).Where(name => !sent.Contains(name)))
                problems.Add(new SourceProblem(file.Key.Path, SourcePlace.Line(clip), $"clip \"{words[1]}\" must send \"{name}\""));
        }
    }
}
