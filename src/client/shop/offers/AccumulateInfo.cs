using Message = Tarnwick.Com.Orbelle.Proto;

namespace Snoutkin.Client;

/// <summary>One part of a pack's bar. Its number is also that of a stage, and says how many points that stage gives.</summary>
public sealed class AccumulateLevelInfo(Message.AccumulateLevelInfo info)
{
    public int Level { get; } = info.Level;
    public long AddScore { get; } = info.AddScore;
    public long NeedScore { get; } = info.NeedScore;
    public RewardData Rewards { get; } = new(info.Rewards);
}

/// <summary>The points that purchases of a pack have given, and the prizes that they lead to.</summary>
public sealed class AccumulateInfo
{
    private long _score;

    public AccumulateInfo(Message.AccumulateInfo? message)
    {
        if (message == null)
            return;
        (IsAccumulate, Score, TotalScore) = (message.IsAccumulate, message.Score, message.TotalScore);
        Infos.AddRange(message.Infos.Select(static info => new AccumulateLevelInfo(info)));
        ValidInfos.AddRange(Infos.Where(static info => info.NeedScore > 0 && info.Rewards.RewardCount > 0));
    }

    public bool IsAccumulate { get; }
    public long LastScore { get; private set; }
    public long Score { get => _score; set => (LastScore, _score) = (_score, value); }
    public long TotalScore { get; }
    public List<AccumulateLevelInfo> Infos { get; } = [];

    /// <summary>Those that the bar shows.</summary>
    public List<AccumulateLevelInfo> ValidInfos { get; } = [];
    public bool IsFinishAll => Score >= TotalScore;

    public AccumulateLevelInfo? GetCurInfo()
    {
        long sum = 0;
        return ValidInfos.Find(info => Score < (sum += info.NeedScore)) ?? ValidInfos.LastOrDefault();
    }

    /// <summary>The points inside the present part.</summary>
    public long GetCurInfoScore()
    {
        long left = Score;
        foreach (var info in Infos)
            if (left >= info.NeedScore)
                left -= info.NeedScore;
            else
                break;
        return left;
    }

    public long GetAccumulateScore(int levelId) => Infos.Find(info => info.Level == levelId)?.AddScore ?? 0;
}
