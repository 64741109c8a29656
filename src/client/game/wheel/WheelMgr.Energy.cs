using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// Energy that comes back by itself: the server is asked as soon as some is due.
public sealed partial class WheelMgr
{
    private const long UnknownRecover = 3600000;

    private Routine? _energyRefreshStep;

    private void OnEnergyRecoverHandle(object? _)
    {
        if (_energyRefreshStep == null)
            RefreshEnergyInFuture();
    }

    /// <summary>May be called by the very loop that it starts anew.</summary>
    public void RefreshEnergyInFuture()
    {
        CoroutineProxy.Stop(_energyRefreshStep);
        _energyRefreshStep = CoroutineProxy.Start(CheckUpdateEnergy());
    }

    /// <param name="seconds">Until the next energy comes; 0 when the server did not say.</param>
    private void SetNextRecover(long seconds)
    {
        var info = Global.UserData.WheelInfoData;
        if (seconds >= 1)
        {
            info.NextEnergyRecoverTime = Now + seconds * 1000;
            RefreshEnergyInFuture();
        }
        else if (Global.UserData.IsWheelEnergyFull)
        {
            info.NextEnergyRecoverTime = 0;
            var step = _energyRefreshStep;
            _energyRefreshStep = null;
            CoroutineProxy.Stop(step);
        }
        else
        {
            info.NextEnergyRecoverTime = Now + UnknownRecover;
            RefreshEnergyInFuture();
        }
    }

    private IEnumerator CheckUpdateEnergy()
    {
        if (Global.IsNoviceGuide())
            yield break;
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(1);
            if (!Global.UserData.IsWheelEnergyFull && Now >= Global.UserData.WheelInfoData.NextEnergyRecoverTime)
                yield return RequestRefreshEnergy();
        }
    }

    private IEnumerator RequestRefreshEnergy() => HTTP.Ask("zhuanpan/exchange", null, reply =>
    {
        if (reply == null)
            return;
        var data = JsonUtils.GetJson(reply, "data");
        // During a spin the server has not heard of its price yet, or the screen must not know its gain: only what is held is told.
        if (IsInSpin)
        {
            Recount.Amounts();
            SetNextRecover(JsonUtils.GetLong(data, "time"));
            return;
        }
        if (data?["tili"] is JToken energy)
        {
            Global.UserData.Energy.realValue = JsonUtils.ToLong(energy);
            EnergyChangeAnimat.ShowWithResumeValue();
        }
        SetNextRecover(JsonUtils.GetLong(data, "time"));
        if (data?["money"] is JToken money)
            Global.UserData.Money.Value = JsonUtils.ToLong(money);
    });
}
