using System.Collections;

namespace Snoutkin.Client;

/// <summary>The life of a guide. Its script, <see cref="MainGuide"/>, is a chain of the steps in the other files.</summary>
public abstract partial class GuideBase
{
    protected GuideBase(GuideID type)
    {
        Type = type;
        Init();
    }

    public GuideID Type { get; }
    public GuidePropertyType ProType { get; protected init; }

    /// <summary>Its work is done, though it may still be leaving.</summary>
    public bool IsCompleted { get; set; }

    /// <summary>From the moment the overlay is loaded until the guide leaves.</summary>
    protected bool _isLoadUI;

    /// <summary>Runs inside the constructor and again at the start.</summary>
    public virtual void Init() { }

    protected virtual IEnumerator Start()
    {
        Debug.Log("Start Guide :" + Type);
        yield return UIGuide.Initialize();
        _isLoadUI = true;
        yield return Wait.Until(static () => Global.GameStatus == GameStatus.Playing);
    }

    protected virtual IEnumerator MainGuide()
    {
        yield return null;
    }

    public IEnumerator StartGuide()
    {
        Init();
        yield return Start();
        yield return MainGuide();
        Exit();
    }

    /// <summary>Called once a frame while this is the current guide.</summary>
    public virtual void Update() { }

    protected virtual void OnGuideExit() { }
    protected virtual void OnExitDone() { }

    /// <summary>Ends the guide, and with it whichever guide the manager runs.</summary>
    public virtual void Exit()
    {
        Debug.Log("GuideBase Exit:" + Type);
        OnGuideExit();
        CoroutineProxy.Start(Leave(GuideMgr.Instance, GuideMgr.Instance.Current));
    }

    private IEnumerator Leave(GuideMgr manager, GuideBase? running)
    {
        yield return Yielders.EndOfFrame;
        _isLoadUI = false;
        if (manager.IsAlive())
            yield return manager.ExitGuide(running);
        Debug.Log("Exit Guide :" + Type);
        OnExitDone();
    }
}
