using System.Collections;
using System.Text.RegularExpressions;

namespace Snoutkin.Client;

/// <summary>
/// A text with pictures and objects between its letters, and with underlines that can be tapped. A picture is
/// "&lt;quadType=image id=a assetId=coin assetType=objCache/&gt;", an underline
/// "&lt;material=underline c=#2C98F6 h=2 n=event p=parameter&gt;words&lt;/material&gt;".
/// </summary>
public sealed partial class RichText : OText, IPointerClick
{
    private string _originText = "";
    private string _displayText = "";
    private readonly List<QuadTag> _quadInfoList = [];
    private Action<string, string>? _clickAction;

    [GeneratedRegex(@"<quadType=([^>\s]+)([^>|^<]*)/>")]
    private static partial Regex s_quadTagRegex { get; }

    // What the layout takes for markup: it has no corners.
    [GeneratedRegex(@"\s|</?(material|color|size|i|b)(?=[=\s/>])[^>]*>")]
    private static partial Regex s_cornerlessRegex { get; }

    [GeneratedRegex(@"<quad(?=[=\s/>])[^>]*>")]
    private static partial Regex s_boxRegex { get; }

    /// <summary>Takes text with markup; gives it back with boxes in place of the pictures.</summary>
    public override string Content
    {
        get => base.Content;
        set
        {
            value ??= "";
            if (value == _originText)
                return;
            _originText = value;
            ReloadData();
            base.Content = _displayText;
        }
    }

    public string text { get => Content; set => Content = value; }

    /// <summary>The first of the four corners of the letter at an index.</summary>
    public static int GetVertexOfString(int index, string str)
    {
        string before = str[..Math.Clamp(index, 0, str.Length)];
        return 4 * s_cornerlessRegex.Replace(s_boxRegex.Replace(before, "0"), "").Length;
    }

    /// <param name="action">Gets name and parameter of a tapped underline.</param>
    public void SetListener(Action<string, string>? action) => _clickAction = action;

    /// <summary>Hands something to the objects of that name as soon as they are shown.</summary>
    public void InitRichTextPrefab(string quadId, object? param)
    {
        foreach (var tag in _quadInfoList)
            if (tag.subType == QuadTypes.Prefab && tag.id == quadId)
                CoroutineProxy.Start(InitQuadObject(tag, param));
    }

    private IEnumerator InitQuadObject(QuadTag tag, object? param)
    {
        yield return Wait.While(() => _quadInfoList.Contains(tag) && tag.holderObject is not { IsActive: true });
        if (_quadInfoList.Contains(tag))
            tag.holderObject?.Get<RichTextPrefabSetterBase>()?.Init(param);
    }

    private void ReloadData()
    {
        ClearTags();
        CreateQuadTags();
    }

    private void ClearTags()
    {
        _displayText = "";
        foreach (var tag in _quadInfoList)
        {
            if (tag.holderObject == null)
                continue;
            RichTextAssetsMgr.Instance?.UnLoadAsset(tag.assetId, tag.assetType);
            tag.holderObject.Destroy();
        }
        _quadInfoList.Clear();
        foreach (var line in _underLineInfoList)
            line.lineObject?.Node.Destroy();
        _underLineInfoList.Clear();
    }

    private void CreateQuadTags()
    {
        string work = _originText;
        for (Match match; (match = s_quadTagRegex.Match(work)).Success;)
        {
            var tag = new QuadTag { subType = match.Groups[1].Value, startIndex = match.Index, endIndex = match.Index + match.Length };
            foreach (Match parameter in ContentSingleParser.s_paramRegex.Matches(match.Groups[2].Value))
                tag.SetValue(parameter.Groups[1].Value, parameter.Groups[2].Value);
            tag.startVertex = GetVertexOfString(match.Index, work);
            _quadInfoList.Add(tag);
            CreateHoldObject(tag);
            work = FigureQuadTag(tag, work);
        }
        _displayText = work;
    }

    /// <summary>Puts the box for a tag into the text, in place of its markup or of an older box.</summary>
    private string FigureQuadTag(QuadTag tag, string work)
    {
        if (tag.subType == QuadTypes.Image && tag.canShow && tag.holderObject?.Get<Image>()?.Sprite is { } sprite)
            (tag.width, tag.height) = sprite.Size;
        tag.FiguralQuadParam(FontSize);
        string box = tag.GetTagText();
        work = work[..tag.startIndex] + box + work[tag.endIndex..];
        int longer = tag.startIndex + box.Length - tag.endIndex;
        tag.endIndex += longer;
        foreach (var later in _quadInfoList)
            if (later.startIndex > tag.startIndex)
                (later.startIndex, later.endIndex) = (later.startIndex + longer, later.endIndex + longer);
        return work;
    }

    protected override void OnDestroy()
    {
        ClearTags();
        foreach (var request in _iconAssetRequestDict.Values)
            Utils.UnloadDynamicSpriteRequest(request);
        _iconAssetRequestDict.Clear();
    }
}
