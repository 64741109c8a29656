using System.Collections;

namespace Snoutkin.Client;

public sealed class SVIPMgr : MonoSingleton<SVIPMgr>
{
    /// <summary>The frame that comes with the membership.</summary>
    public const int SVIPPicFrameId = 5;

    /// <summary>Null until the server has told about the membership.</summary>
    public SVIPData? svipData { get; private set; }

    public void CheckRenewPopup() { }

    public IEnumerator RequestSVIPDailyReward(Action? callback)
    {
        callback?.Invoke();
        yield break;
    }
}

/// <summary>What the premium membership changes.</summary>
public sealed class SVIPData
{
    /// <summary>The cap of the energy with the membership, and without it.</summary>
    public int AddEnergy { get; set; }
    public int OriginMaxEnergy { get; set; }

    /// <summary>More points for the clan's championship.</summary>
    public int FamilyCompPercent { get; set; }
}
