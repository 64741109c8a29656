/*
 * Builds one SettingFAQItem for each pair of question and answer in the language texts, and puts
 * the fan page address in place of its token in both.
 */
namespace Snoutkin.Client;

/// <summary>Common questions with their answers.</summary>
public sealed class SettingFAQPanel : Component
{
    private const string FansUrl = "{FACEBOOK_FANS_URL}";

    [Child("List/Content")] private Node _content = null!;
    [Child("Item")] private Template _itemTemplate = null!;

    public void SetContent()
    {
        _content.DestroyChildren();
        // Questions and answers belong together by position, and Zip stops at the shorter array:
        // three questions with two answers give two items.
        foreach (var (question, answer) in Language.GetArray("GameFAQ.Title.Array").Zip(Language.GetArray("GameFAQ.Content.Array")))
        {
            var item = _itemTemplate.Create<SettingFAQItem>(_content);
            item.SetTitle(ProcessText(question));
            item.SetContent(ProcessText(answer));
        }
    }

    public static string ProcessText(string text) => text.Replace(FansUrl, GameConfig.FanPageUrl);
}

/// <summary>One question, one answer.</summary>
public sealed class SettingFAQItem : Component
{
    [Child("Title")] private Text _title = null!;
    [Child("Content")] private Text _content = null!;

    public void SetTitle(string title) => _title.Content = title;
    public void SetContent(string content) => _content.Content = content;
}
