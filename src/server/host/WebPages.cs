/*
 * Builds complete HTML pages as strings, with no files or state behind them. Each page method
 * looks up its texts by key in the given words and passes a title and a fragment to Make, which
 * puts both unchanged into the common document and style. The string in Make opens with two dollar
 * signs, so the single braces of the CSS stay literal and only doubled ones insert a value.
 */
namespace Snoutkin.Server;

/// <summary>The few pages that a browser can open here, all in the game's look.</summary>
internal static class WebPages
{
    /// <summary>
    /// The texts are looked up anew in each call, so the page follows the words it is given. The
    /// title is used twice, for the browser's tab and for the first heading.
    /// </summary>
    public static string Privacy(GameWords words) => Make(words, words.Text("Privacy.Title"), $"""
        <h1>{words.Text("Privacy.Title")}</h1>
        <p>{words.Text("Privacy.Data")}</p>
        <p>{words.Text("Privacy.Reports")}</p>
        <h1>{words.Text("Privacy.Terms.Title")}</h1>
        <p>{words.Text("Privacy.Terms")}</p>
        """);

    /// <summary>Where FIND CODES leads.</summary>
    public static string News(GameWords words) => Make(words, words.Text("News.Title"), $"""
        <h1>{words.Text("News.Title")}</h1>
        <p>{words.Text("News.Codes")}</p>
        <h1>{string.Join(" · ", GiftCodes.All)}</h1><p></p>
        """);

    /// <summary>Where RATE US leads.</summary>
    public static string Rating(GameWords words) => Make(words, words.Text("Rating.Title"), $"""
        <h1>{words.Text("Rating.Title")}</h1>
        <p>{words.Text("Rating.Thanks")}</p>
        """);

    /// <param name="title">As the rest, with its special letters replaced already.</param>
    public static string Make(GameWords words, string title, string content) => $$"""
        <!doctype html>
        <html lang="{{words.Code}}"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>{{title}}</title>
        <style>
        body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: linear-gradient(#6CD0FF, #2C98F6 55%, #1294A1); font-family: "Baloo 2", "Trebuchet MS", sans-serif; color: #2A3670 }
        main { width: min(92vw, 600px); background: #FFFBF0; border: 12px solid #2C98F6; border-radius: 36px; box-shadow: 0 0 0 4px #1C2A5E, 0 18px 0 #1C2A5E55; overflow: hidden; text-align: center }
        img { width: 100%; display: block; border-bottom: 5px solid #FFB61E }
        h1 { font-size: 30px; margin: 20px 24px 4px } p { font-size: 20px; margin: 0 24px 26px }
        </style></head>
        <body><main>{{content}}</main></body></html>
        """;
}
