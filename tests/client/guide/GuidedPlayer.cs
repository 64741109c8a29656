using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>A player who does what the guide shows, and spins and builds when it lets go.</summary>
public sealed class GuidedPlayer(GameRun game)
{
    private const float Pause = .5f;

    private double _rest;

    /// <summary>Called before every move, with the step of the guide.</summary>
    public Action<int>? OnMove { get; set; }

    public void PlayUntil(string what, Func<bool> isDone, float seconds = 600) => game.Until(what, () =>
    {
        if (!isDone() && GameTime.Now > _rest && GameStateMgr.Instance is { } states && states.InputEnabled)
            Move();
        return isDone();
    }, seconds);

    private void Move()
    {
        OnMove?.Invoke(NoviceGuideMgr.Instance.GuideStep);
        if (CGPanel.IsShowing)
        {
            if (game.Find("CGPanel/Next") is { } next)
                game.Tap(next);
        }
        else if (game.Find("UIGuide/Finger/Hand") is { } finger)
            Follow(finger);
        else if (game.Find("UIGuide/Dialog") != null)
            game.Tap((320, 700));
        else if (game.Find("UIGuide/BackMask") == null && game.Find("UIGuide/Mask") == null && Global.GameStatus == GameStatus.Playing)
            PlayFreely();
        else
            return;
        _rest = GameTime.Now + Pause;
    }

    private void Follow(Node finger)
    {
        switch (finger.Get<ClipPlayer>()!.State)
        {
            case "hand1" when finger.Parent!.Scale.X > 0: Swipe(300); break;
            case "hand1": Swipe(-300); break;
            default: game.Tap(EngineRun.PlaceOf(finger)); break;
        }
    }

    private void Swipe(float way) => game.Drag((320 - way / 2, 700), (320 + way / 2, 700), .2f);

    private void PlayFreely()
    {
        if (game.Find("OpenNextIslandPanel") != null)
        {
            if (game.Find("OpenNextIslandPanel/Next") is { } next)
                game.Tap(next);
            return;
        }
        if (IslandMgr.Instance.buildRequestCount > 0 || IslandMgr.Instance.IsAcrossIsland || WheelMgr.Instance.IsInSpin)
            return;
        var player = Global.UserData;
        var part = player.IslandData.PartDataList.Where(static p => !p.IsComplete).MinBy(static p => p.GetLevelBuyPrice(p.Lv + 1));
        bool isOnIsland = GameSceneController.Instance.CurrentSceneType == GameSceneType.Island;
        bool canBuild = part != null && part.GetLevelBuyPrice(part.Lv + 1) <= player.Money.Value;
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
