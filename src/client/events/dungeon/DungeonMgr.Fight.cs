using System.Collections;

namespace Snoutkin.Client;

// The boss: who has one, calling one, joining a fight, and shots.
public sealed partial class DungeonMgr
{
    /// <param name="isWanted">Whether the answer still counts when it comes: none may reach into a fight.</param>
    public IEnumerator RequestDungeonEntrance(Action<int>? callback, Func<bool>? isWanted = null)
    {
        Pb.DungeonEntranceRsp? reply = null;
        yield return HTTP.Ask<Pb.DungeonEntranceRsp>(Pb.CMD.CMD_DUNGEON_ENTRANCE_REQ, new Pb.DungeonEntranceReq(), answer => reply = answer);
        if (isWanted?.Invoke() == false)
            yield break;
        dungeonData.Clean();
        if (reply != null)
            dungeonData.ParseEntranceData(reply);
        callback?.Invoke(reply != null ? 1 : 0);
        if (reply != null)
            EventCenter.Invoke(EventNames.DungeonEntry, 1);
    }

    public IEnumerator DungeonCreate(Pb.DungeonCallType callType) =>
        HTTP.Ask<Pb.DungeonCallRsp>(Pb.CMD.CMD_DUNGEON_CALL_REQ, new Pb.DungeonCallReq { type = callType }, reply =>
        {
            if (reply != null)
                dungeonData.ParseCreate(reply, dungeonCfg);
            EventCenter.Invoke(EventNames.DungeonCreate, reply != null ? 1 : 0);
        });

    /// <summary>A refusal is left to the window: the boss is most likely gone. A lost answer says nothing about him.</summary>
    public IEnumerator DungeonJoin(long uid, string key, Pb.DungeonShotScene scene)
    {
        dungeonData.uid = uid;
        return HTTP.Ask<Pb.DungeonInfoRsp>(Pb.CMD.CMD_DUNGEON_INFO_REQ, new Pb.DungeonInfoReq { uid = uid, dungeonKey = key }, (code, reply) =>
        {
            if (reply == null)
            {
                NetworkUtils.BadNetwork();
                return;
            }
            if (code == 0)
                dungeonData.ParseJoinData(uid, reply, scene);
            EventCenter.Invoke(EventNames.DungeonJoin, code == 0 ? 1 : 0);
        }, isTold: false);
    }

    /// <summary>The boss has lost the points already; a shot that the server did not take gives them back.</summary>
    public IEnumerator AttackBoss(long uid, float damage)
    {
        var data = dungeonData;
        // Each visit has its own.
        string? sign = data.sign;
        data.ShotsInFlight++;
        return HTTP.Ask<Pb.DungeonShotRsp>(Pb.CMD.CMD_DUNGEON_SHOT_REQ,
            new Pb.DungeonShotReq { uid = uid, damage = (uint)damage, sign = sign ?? "", dungeonKey = data.dungeonKey ?? "", scene = data.scene }, reply =>
            {
                if (data.sign != sign)
                    return;
                data.ShotsInFlight--;
                if (reply != null)
                    data.ParseAttack(reply);
                else
                    data.TakeBack(damage);
                EventCenter.Invoke(EventNames.DungeonAttack, reply != null ? 1 : 0);
            });
    }
}
