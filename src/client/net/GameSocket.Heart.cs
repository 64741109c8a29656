namespace Snoutkin.Client;

// The heartbeat, and what time away from the game means.
public sealed partial class GameSocket
{
    private const float time_heart = 5;
    private const int HeartPacketSeq = 1, MostLostHearts = 3;
    internal const int HeartPacketSeqRSP = 2;

    /// <summary>Longest absence in seconds that keeps the session.</summary>
    private const long passSeconds = 1800;

    private int LoseHeartCount;
    private float countTime;
    private long _enterBGTimestamp, _lastFrame;

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        NoticeSleep();
        Pump();
        countTime += GameTime.Delta;
        if (countTime >= time_heart && Session != null)
        {
            countTime = 0;
            SendHeart();
        }
        _testSocket?.Update();
    }

    /// <summary>A computer that sleeps runs no frames, and nobody tells when it wakes.</summary>
    private void NoticeSleep()
    {
        long now = Clock.UtcSeconds, before = _lastFrame;
        _lastFrame = now;
        if (before != 0 && now - before > passSeconds && Session != null)
            OnLogoutHandle();
    }

    protected override void Receive(Packet packet)
    {
        base.Receive(packet);
        if (packet.Head.Seq == HeartPacketSeqRSP && LoseHeartCount > 0)
            LoseHeartCount--;
    }

    /// <summary>Without a name nobody is logged in yet; the missing answers count all the same.</summary>
    private void SendHeart()
    {
        AddHandler(HeartPacketSeqRSP, time_heart, OnHeartReply);
        if (string.IsNullOrEmpty(Global.UserData.Name))
            return;
        if (IsReady() && LoseHeartCount < MostLostHearts)
        {
            SendPacket(AllocPacket((int)CMD.GameHeartbeatReq, HeartPacketSeq, new GameHeartbeatReq()));
            return;
        }
        Debug.Log(LogTag, "reconnect", Global.UserData.Uid, LoseHeartCount);
        GameManager.Instance.ToggleLoading(true);
        TryAgain();
    }

    private void OnHeartReply(Packet? reply)
    {
        if (reply == null)
            LoseHeartCount++;
        else if (Parse(reply) is GameHeartbeatRsp { Md5.Length: > 0 } heart)
            ConfigCenterMgr.Instance.ReloadRecordConfig($"config_md5_{heart.Md5}.json");
    }

    /// <param name="focus">False when the program is put away, not merely covered by another window.</param>
    public void OnApplicationFocus(bool focus)
    {
        long now = Utils.GetUTCTimeStamp(Clock.UtcNow);
        if (!focus)
        {
            _enterBGTimestamp = now;
            return;
        }
        if (_enterBGTimestamp == 0 || Session == null)
            return;
        long away = now - _enterBGTimestamp;
        _enterBGTimestamp = 0;
        if (away is > passSeconds or < 0)
        {
            OnLogoutHandle();
            return;
        }
        Debug.Log(LogTag, "focus", focus);
        if (IsReady())
            return;
        GameManager.Instance.ToggleLoading(true);
        Connect();
    }
}
