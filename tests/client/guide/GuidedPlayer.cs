/*
 * Plays the game through the screen alone, by looking for what a guide shows and answering it.
 * PlayUntil polls, and each poll may make one move: Play asks WhatIsAsked for a short text, waits
 * until it has stood long enough, and passes it to Answer. When the guide leaves the player free,
 * PlayFreely chooses the move. The fields _asked and _since carry the last request and its time
 * from one poll to the next.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>A player who looks for a moment and then does what the guide shows, and who spins and builds when it lets go.</summary>
public sealed class GuidedPlayer(GameRun game)
{
    /// <summary>
    /// A request must stand unchanged for this long before it is answered.
    /// </summary>
    private const double LookSeconds = .7;

    private string _asked = "";
    private double _since;

    /// <summary>Called before every move that the guide asks for.</summary>
    public Action<int>? OnMove { get; set; }

    public void PlayUntil(string what, Func<bool> isDone, float seconds = 600)
    {
        try
        {
            game.Until(what, () =>
            {
                // The condition is polled and plays as well. It is asked again after the move,
                // which may have fulfilled it.
                if (!isDone() && GameStateMgr.Instance is { } states && states.InputEnabled)
                    Play();
                return isDone();
            }, seconds);
        }
        catch (RunException e)
        {
            // The picture is taken before the error goes on, and the message gains the step and
            // the request at which play got stuck.
            game.SavePicture("guide-stuck");
            throw new RunException($"at step {NoviceGuideMgr.Instance.GuideStep}, asked for \"{WhatIsAsked()}\": {e.Message}");
        }
    }

    private void Play()
    {
        string asked = WhatIsAsked();
        if (asked != _asked)
            (_asked, _since) = (asked, GameTime.Now);
        if (asked.Length == 0 || GameTime.Now - _since < LookSeconds)
            return;
        // The listener may log out or restart the game, so the request is read again and answered
        // only if it is still the same.
        OnMove?.Invoke(NoviceGuideMgr.Instance.GuideStep);
        if (WhatIsAsked() == asked)
            Answer(asked);
        // Forgetting the request makes the next one wait its full time, even if it is the same
        // again.
        _asked = "";
    }

    /// <summary>
    /// Goes from the most pressing to the least: login, comic, finger, dialog, free play. An empty
    /// text means that there is nothing to do now. A finger is named by its clip, with " left"
    /// added when its parent is mirrored.
    /// </summary>
    private string WhatIsAsked()
    {
        if (UIManager.Instance.GetWinInstance(WinID.UILoginLayer).IsAlive())
            return "";
        if (CGPanel.IsShowing)
            return game.Find("CGPanel/Next") != null ? "CGPanel/Next" : "";
        if (game.Find("UIGuide/Finger/Hand") is { } finger)
            return finger.Get<ClipPlayer>()!.State + (finger.Parent!.Scale.X > 0 ? "" : " left");
        if (game.Find("UIGuide/Dialog") != null)
            return "dialog";
        return Global.GameStatus == GameStatus.Playing && game.Find("UIGuide/BackMask") == null && game.Find("UIGuide/Mask") == null ? "play" : "";
    }

    private void Answer(string asked)
    {
        switch (asked)
        {
            case "hand1": Swipe(300); break;
            case "hand1 left": Swipe(-300); break;
            case "hand2" or "hand2 left": game.Tap(EngineRun.PlaceOf(game.Get("UIGuide/Finger/Hand"))); break;
            case "dialog": game.Tap((320, 700)); break;
            case "play": PlayFreely(); break;
            // Any other text is the path of a node to tap, such as "CGPanel/Next".
            default: game.Tap(asked); break;
        }
    }

    /// <summary>
    /// The sign gives the direction: 300 drags from 170 to 470, -300 from 470 back to 170.
    /// </summary>
    private void Swipe(float way) => game.Drag((320 - way / 2, 700), (320 + way / 2, 700), .2f);

    /// <summary>
    /// Makes one move at most and returns, so that the next poll sees the result. Windows and
    /// rewards come before spinning and building, because they lie over the game.
    /// </summary>
    private void PlayFreely()
    {
        if (game.Find("OpenNextIslandPanel") != null)
        {
            if (game.Find("OpenNextIslandPanel/Next") is { } next)
                game.Tap(next);
            return;
        }
        if (RewardMgr.Instance.IsDisplayingReward)
        {
            game.TakeReward();
            return;
        }
        if (GameSceneController.Instance.CurrentSceneType == GameSceneType.Steal)
        {
            if (UIManager.Instance.GetWinInstance(WinID.StealView) is StealView && game.Sees("Slot1/Button"))
                game.Tap("Slot1/Button");
            else if (game.Sees("UIStealAttackResultPanel/Container/Confirm"))
                game.Tap("UIStealAttackResultPanel/Container/Confirm");
            return;
        }
        // While a building request or a spin is under way, or the island changes, a further tap
        // would come too early.
        if (IslandMgr.Instance.buildRequestCount > 0 || IslandMgr.Instance.IsAcrossIsland || WheelMgr.Instance.IsInSpin)
            return;
        var player = Global.UserData;
        // Takes the cheapest next level among the unfinished parts. With none left part is null,
        // canBuild is false and the player goes to spin.
        var part = player.IslandData.PartDataList.Where(static p => !p.IsComplete).MinBy(static p => p.GetLevelBuyPrice(p.Lv + 1));
        bool isOnIsland = GameSceneController.Instance.CurrentSceneType == GameSceneType.Island;
        bool canBuild = part != null && part.GetLevelBuyPrice(part.Lv + 1) <= player.Money.Value;
        // Swipes if the scene does not fit the plan: to the island when he can pay, away from it
        // when he cannot. On the island the item is named by type and next level, so type 2 at
        // level 0 gives "201/Button"; if it is not there, the build button is tapped to bring it.
        if (canBuild != isOnIsland)
            Swipe(canBuild ? -300 : 300);
        else if (!canBuild)
            game.Tap("PointerHandle");
        else if (game.Find($"{(int)part!.Type}0{part.Lv + 1}/Button") is { } item)
            game.Tap(item);
        else
            game.Tap("UIBuildButton/Button");
    }
}
