namespace Snoutkin.Client;

/// <summary>A long trail of packages, of which the window shows a page, and the bar that they fill.</summary>
public sealed class SixStagePackData
{
    public const int PageCount = 6;

    public SixStagePackData(SixPackInfoRsp rsp) => Parse(rsp);

    public AccumulateInfo accumulateInfo { get; private set; } = new(null);
    public List<StagePackItemData> itemList { get; } = [];

    /// <summary>Those on the page that were bought.</summary>
    public int currentStage { get; private set; }

    /// <summary>The one that is on sale, by its place in the whole trail.</summary>
    public int curStageIdx { get; private set; }

    /// <summary>The end of the trail has come into sight: the page stays.</summary>
    public bool isRechEndPage { get; private set; }
    public bool PopSwitch { get; private set; }
    public int PopTimes { get; set; }
    public int PopLimit { get; private set; }

    /// <summary>Six, and the one behind them that waits.</summary>
    public List<StagePackItemData> pageList { get; private set; } = [];
    public bool isFinishAll => pageList.Count > 0 && pageList.TrueForAll(static stage => stage.IsComplete);

    public void Parse(SixPackInfoRsp rsp)
    {
        accumulateInfo = new AccumulateInfo(rsp.Accumulate);
        // A window may be showing them.
        if (!rsp.Items.Select(static item => item.ProductId).SequenceEqual(itemList.Select(static stage => stage.ProductId)))
        {
            itemList.Clear();
            itemList.AddRange(rsp.Items.Select(static (item, i) => new StagePackItemData(i, item)));
        }
        foreach (var (stage, item) in itemList.Zip(rsp.Items))
            (stage.HadBuyTimes, stage.AccumulateScore) = (item.HadBuyTimes, accumulateInfo.GetAccumulateScore((int)item.LevelId));
        (PopSwitch, PopTimes, PopLimit) = (rsp.PopSwitch, rsp.PopTimes, rsp.PopLimit);
        GetItemList();
    }

    /// <summary>Turns to the page on which the next package to buy stands first, until the end is reached. A shorter trail is one page.</summary>
    public void GetItemList()
    {
        int first = Math.Max(0, itemList.FindIndex(static stage => !stage.IsComplete)), count = itemList.Count;
        int start = first + PageCount - 1 < count ? first : Math.Max(0, count - PageCount);
        pageList = [.. itemList.Skip(start).Take(PageCount + 1).OrderBy(static stage => stage.LevelId)];
        isRechEndPage = pageList.Count is > 0 and <= PageCount;
        currentStage = pageList.Count(static stage => stage.IsComplete);
        curStageIdx = pageList.Find(static stage => !stage.IsComplete)?.Idx ?? curStageIdx;
        if (pageList.Count > 0)
            curStageIdx = Math.Min(curStageIdx, pageList[^1].Idx);
    }
}
