using System.Collections;

namespace Snoutkin.Client;

// Each country has a usual way to pay.
public sealed partial class PurchaseMgr
{
    private readonly List<LocalPaymentData> _localPaymentCfgList = [];

    public IEnumerator GetLocalPaymentConfig()
    {
        Debug.Log(logTag + " GetLocalPaymentConfig");
        return ConfigCenterMgr.Instance.RequestConfig<Pb.LocalPaymentConfigAry>(ConfigKeys.LocalPaymentConfig, OnGetLocalPaymentConfigHandler);
    }

    /// <summary>The player may have chosen otherwise by the time the table is there; a way that is not offered is not chosen.</summary>
    private void OnGetLocalPaymentConfigHandler(Pb.LocalPaymentConfigAry? table)
    {
        if (table == null)
            Debug.Log(logTag + " config == null");
        _localPaymentCfgList.Clear();
        _localPaymentCfgList.AddRange(table?.ary.Select(LocalPaymentData.Parse) ?? []);
        if (_localPaymentCfgList.Find(static row => row.Country == Global.Country && row.IsDefault == 1) is not { } target)
            return;
        Debug.Log(logTag + " target.ChannelID: " + target.ChannelID);
        int at = _purchaseServiceDict.FindIndex(entry => entry.Key == target.ChannelID);
        if (at >= 0 && _supportPurchaseDict.ContainsKey(_purchaseServiceDict[at].Service) && ChannelsOf(_purchaseServiceDict[at].Service) is [var channel, ..])
            EventCenter.Invoke(EventNames.PayChannelTypeSelected, channel.ToString());
    }
}
