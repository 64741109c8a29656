using System.Net;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Server;

/// <summary>Something that a player has shown to everybody.</summary>
public sealed class SharedPost
{
    /// <summary>From its link.</summary>
    public string Key { get; set; } = "";
    public string Title { get; set; } = "";
    public string Text { get; set; } = "";

    /// <summary>A JPEG file in base 64; empty without a picture.</summary>
    public string Picture { get; set; } = "";
}

public sealed class SharedPostsRecord
{
    /// <summary>The newest last.</summary>
    public List<SharedPost> Posts { get; set; } = [];
}

/// <summary>What players post: a line in the world's talk, to which others say something, and a small page behind its link.</summary>
internal static partial class SharedPosts
{
    private const int Kept = 6, LargestPicture = 600_000, MostReactions = 3;
    private const string JpegBegins = "/9j/";

    [GeneratedRegex("[?&]time=([0-9a-f]{32})(&|$)")]
    private static partial Regex KeyInLink();

    public static JObject Post(Player player, Form form)
    {
        string picture = form.Text("picture");
        if (picture != "" && (picture.Length > LargestPicture || !picture.StartsWith(JpegBegins, StringComparison.Ordinal) || !IsBase64(picture)) || form.Text("title") == "")
            throw new Refusal((int)ERROR.ErrInvalidParam);
        var post = new SharedPost { Key = KeyInLink().Match(form.Text("link")).Groups[1].Value, Title = TestPlatform.Cut(form.Text("title")), Text = TestPlatform.Cut(form.Text("text")), Picture = picture };
        List<SharedPost> posts = player.Record<SharedPostsRecord>().Posts;
        // The first answer was lost, and the player has tried again.
        if (post.Key != "" && posts.Exists(old => old.Key == post.Key))
            return [];
        posts.Add(post);
        if (posts.Count > Kept)
            posts.RemoveAt(0);
        World world = player.World;
        world.Say(player.Uid, ChatRooms.World, $"{post.Title} {post.Text}", null);
        string[] reactions = ChatTalks.For(player).Reactions;
        int seconds = 0;
        foreach (Player reader in Bots.Random(world, world.Dice.Next(1, MostReactions + 1), player.Uid))
        {
            seconds += world.Dice.Next(4, 25);
            string words = reactions[world.Dice.Next(reactions.Length)];
            world.Later(TimeSpan.FromSeconds(seconds), () => world.Say(reader.Uid, ChatRooms.World, words, null));
        }
        return [];
    }

    private static bool IsBase64(string text) => Convert.TryFromBase64String(text, new byte[text.Length], out _);

    /// <summary>The page behind a link. One that nobody knows any more still says what the game is.</summary>
    public static string Page(World world, GameWords words, string key)
    {
        SharedPost? post = key == "" ? null : world.Change(() => world.Holders<SharedPostsRecord>().SelectMany(static player => player.Record<SharedPostsRecord>().Posts).FirstOrDefault(post => post.Key == key));
        string title = WebUtility.HtmlEncode(post?.Title ?? words.Text("Privacy.Welcome.Title")), text = WebUtility.HtmlEncode(post?.Text ?? words.Text("Privacy.Welcome"));
        string picture = post is { Picture.Length: > 0 } ? "data:image/jpeg;base64," + post.Picture : "/cdn/img/Common";
        return WebPages.Make(words, title, $"""<img src="{picture}" alt=""><h1>{title}</h1><p>{text}</p>""");
    }
}
