using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

// One spin. The counter drops before the server answers; the answer then sets all balances.
public sealed partial class WheelMgr
{
    private const long PlayTokenLife = 600000;

    private SpinContext? _spin;
    internal SpinContext? Spin => _spin;

    /// <summary>Of the spin whose results are being shown. The bet may have changed since.</summary>
    internal PlayResultData? LastResult { get; private set; }
    internal int LastMultiple => LastResult?.Multiple ?? Global.UserData.BetData.CurMultiple;

    /// <summary>When the oldest request without an answer was sent, in UTC milliseconds.</summary>
    private long _playToken;

    /// <summary>From the press until the result has been shown.</summary>
    public bool IsInSpin => _spin != null;

    private static long Now => Utils.ConvertUTCDateTimeMillisecond(Clock.UtcNow);

    public void OnPlayButtonClick()
    {
        if (IsInSpin || !WheelView.IsAlive())
            return;
        var player = Global.UserData;
        int multiple = player.BetData.CurMultiple;
        if (player.Energy.Value < multiple)
        {
            AskForEnergy();
            return;
        }
        if (GuideMgr.Instance.IsGuideingById(GuideID.FucUnlock))
            return;
        SetPlayButtonEnbale(false);
        _spin = new SpinContext(multiple, FunctionCardMgr.Instance.UsingCardData, player.WheelInfoData.GetItems());
        WheelView.StartRotate();
        GuideMgr.Instance.InvokeEvent(GuideEvent.ClickPlayButton);
        StartRoutine(Play(_spin));
        ActionReport();
    }

    private static void AskForEnergy()
    {
        var player = Global.UserData;
        QuickStoreMgr.Instance.OnEnergyNotEnought(player.BetData.CurMultiple - player.Energy.Value, ["3", "1", "0"]);
    }

    private static void ActionReport()
    {
        var report = new ReportData_UserAction("2", "11", "0", "3");
        report.SetIconId(Global.UserData.BetData.CurMultiple.ToString(CultureInfo.InvariantCulture));
        ReportHelper.ReportUserAction(report);
    }

    private IEnumerator Play(SpinContext spin)
    {
        Charge(spin);
        yield return StartRoutine(Global.IsNoviceGuide() ? SendWheelPlayRequestGuide(spin) : SendWheelPlayRequest(spin));
        // Whatever went wrong on the way, the disc comes to rest and the button back.
        if (!spin.IsLanding)
            GiveBack(spin);
    }

    private void Charge(SpinContext spin)
    {
        Global.UserData.Energy.Hold(spin.Multiple);
        WheelView!.OnEnergyConsume();
        if (_playToken == 0 || Now - _playToken > PlayTokenLife)
            _playToken = Now;
    }

    private void GiveBack(SpinContext spin) => Land(spin, null, () => Global.UserData.Energy.GiveBack(spin.Multiple));

    private IEnumerator SendWheelPlayRequest(SpinContext spin)
    {
        var request = new GameSpinWheelReq
        {
            Bet = spin.Multiple,
            CardID = spin.Card == null ? PropertyType.Init : (PropertyType)PropertyNames.GetPropertyType(spin.Card.key),
        };
        return GameSocket.Ask<GameSpinWheelRsp>(CMD.GameSpinWheelReq, request, res =>
        {
            if (res == null || !TryReadTargets(res.PHPStealFireInfo, out var targets))
                return;
            _playToken = 0;
            var player = Global.UserData;
            player.Energy.Paid(spin.Multiple);
            player.Energy.realValue = res.RemainEnergy;
            SetNextRecover(res.RecoverSec);
            player.Shield.realValue = res.RemainShield;
            TakeResult(spin, spin.SlotOf(unchecked((int)res.ResultID)), res.RemainMoney, targets);
        }, isTold: false);
    }

    /// <summary>What the web part of the answer says about raid and attack. A refusal there is one of the whole spin.</summary>
    private static bool TryReadTargets(string info, out JToken? targets)
    {
        targets = new JObject();
        if (info.Length == 0 || JsonUtils.GetJson(JsonUtils.Parse(info), "_d") is not { } answer)
            return true;
        targets = JsonUtils.GetJson(answer, "data");
        return JsonUtils.GetRequestRet(answer) == 0;
    }

    /// <summary>During the novice guide the game itself answers.</summary>
    private IEnumerator SendWheelPlayRequestGuide(SpinContext spin) =>
        HTTP.Ask("zhuanpan/play", new WebForm { { "time", _playToken }, { "multiple", spin.Multiple } }, reply =>
        {
            if (reply == null)
                return;
            _playToken = 0;
            var (player, data) = (Global.UserData, JsonUtils.GetJson(reply, "data"));
            player.Energy.Paid(spin.Multiple);
            player.Energy.realValue = JsonUtils.GetLong(data, "tili", player.Energy.realValue);
            SetNextRecover(JsonUtils.GetLong(data, "time"));
            player.Shield.realValue = JsonUtils.GetLong(data, "shield", player.Shield.realValue);
            TakeResult(spin, spin.SlotOf(JsonUtils.GetInt(data, "rewardId")), data?["money"] == null ? null : JsonUtils.GetLong(data, "money"), data);
        });

    /// <summary>Lets the disc run to its slot. The counters show the new amounts when the result is shown.</summary>
    private void TakeResult(SpinContext spin, WheelItemData? slot, long? money, JToken? targets)
    {
        if (money != null)
            Global.UserData.Money.realValue = money.Value;
        if (slot == null)
        {
            // It is paid for and counted; only its slot is not on this wheel.
            Debug.LogError("[WheelMgr] the server chose a slot that the wheel does not have");
            Land(spin, null, ShowBalances);
            return;
        }
        var result = new PlayResultData(spin.Multiple, slot, targets);
        spin.Result = LastResult = result;
        long extra = slot.EventType == WheelEventType.Money ? PetMgr.Instance.ShareOfBear((long)slot.Value * spin.Multiple) : 0;
        Land(spin, slot, () => result.ExtraAddMoney = extra);
        WheelEventMgr.Instance.PreprocessingWheelEvent(result);
    }

    private static void ShowBalances()
    {
        Global.UserData.Money.ResumeValue();
        Global.UserData.Shield.ResumeValue();
    }

    private void Land(SpinContext spin, WheelItemData? slot, Action onLanded)
    {
        spin.IsLanding = true;
        WheelView!.RotateResult(slot, () =>
        {
            // A logout stops the disc too, but then nobody waits for what it brought.
            if (!this.IsAlive() || _spin != spin || Global.GameStatus == GameStatus.Login)
                return;
            onLanded();
            OnRotateFinish(spin.Result);
        });
    }

    public void OnRotateFinish(PlayResultData? playResultData)
    {
        if (playResultData == null)
            OnPlayFinish();
        else
            WheelEventMgr.Instance.OnPlayResult(playResultData, OnPlayFinish);
    }
}
