using System.Collections;

namespace Snoutkin.Client;

/// <summary>Hosts for the routines of code that is no component. A logout stops everything on the first one.</summary>
public static class CoroutineProxy
{
    private static CoroutineBehaviour? s_behaviour;
    private static CoroutineBehaviour? s_notDestoryBehaviour;

    public static CoroutineBehaviour Behaviour => HostIn(ref s_behaviour);
    public static CoroutineBehaviour NotDestoryBehaviour => HostIn(ref s_notDestoryBehaviour);

    private static CoroutineBehaviour HostIn(ref CoroutineBehaviour? slot)
    {
        if (!slot.IsAlive())
            slot = new Node("CoroutineProxy", Stage.Root).Add<CoroutineBehaviour>();
        return slot;
    }

    public static Routine Start(IEnumerator routine) => Behaviour.StartRoutine(routine);

    /// <summary>
    /// Waits for a question and takes its answer, also when whoever asked is gone by then. The end of the session ends both
    /// without a word. A button that has asked takes no second tap before.
    /// </summary>
    public static IEnumerator TakeAnswer(IEnumerator question, Action take)
    {
        bool isAnswered = false;
        long asked = UserPropertyData.Totals;
        var answer = Start(Steps());
        Button.HoldWhile(answer);
        yield return answer;
        yield return Wait.Until(() => isAnswered);

        IEnumerator Steps()
        {
            double sent = GameTime.Now;
            yield return question;
            isAnswered = true;
            long before = UserPropertyData.Totals;
            take();
            // Totals of two answers that were on their way together: nobody here knows which of them was counted later.
            if (before != asked && UserPropertyData.Totals != before)
                Recount.Amounts();
            if (OwnQuestions.AreRenewals && PlayerInput.LastPress >= sent)
                OpenWindows.Instance.Renew();
        }
    }

    public static void Stop(Routine? handle) => Behaviour.StopRoutine(handle);

    public static void StopAll() => Behaviour.StopAllRoutines();

    public static Routine StartWithoutStop(IEnumerator routine) => NotDestoryBehaviour.StartRoutine(routine);
}

public sealed class CoroutineBehaviour : Component;
