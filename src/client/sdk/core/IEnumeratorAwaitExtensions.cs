/*
 * Makes waits, routines and plain step sequences awaitable. Each GetAwaiter starts a small routine
 * on the main thread through AsyncUtils.RunOnMainScheduler, and that routine completes the awaiter
 * when the wait is over. Waits and routines go through After, whereas steps go through
 * RoutineWrapper, which advances them itself and can therefore pass on their exceptions.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Lets the kit's work await what routines can wait for. It goes on on the main thread.</summary>
public static class IEnumeratorAwaitExtensions
{
    public static SimpleRoutineAwaiter GetAwaiter(this Wait wait) => GetAwaiterReturnVoid(wait);

    /// <returns>The routine that has ended.</returns>
    public static SimpleRoutineAwaiter<Routine> GetAwaiter(this Routine routine) => GetAwaiterReturnSelf(routine);

    /// <returns>What the steps yielded last.</returns>
    public static SimpleRoutineAwaiter<object?> GetAwaiter(this IEnumerator steps)
    {
        var wrapper = new RoutineWrapper<object?>(steps);
        AsyncUtils.RunOnMainScheduler(wrapper.Run());
        return wrapper.Awaiter;
    }

    private static SimpleRoutineAwaiter GetAwaiterReturnVoid(object instruction)
    {
        var awaiter = new SimpleRoutineAwaiter();
        AsyncUtils.RunOnMainScheduler(After(instruction, () => awaiter.Complete(null)));
        return awaiter;
    }

    private static SimpleRoutineAwaiter<T> GetAwaiterReturnSelf<T>(T instruction) where T : class
    {
        var awaiter = new SimpleRoutineAwaiter<T>();
        // Completes without an error however the routine ended, so its failure doesn't reach the
        // awaiting code.
        AsyncUtils.RunOnMainScheduler(After(instruction, () => awaiter.Complete(instruction, null)));
        return awaiter;
    }

    private static IEnumerator After(object instruction, Action done)
    {
        yield return instruction;
        done();
    }

    /// <summary>Runs nested steps itself: a routine would only log their failure, and whoever awaits them shall have it.</summary>
    private sealed class RoutineWrapper<T>(IEnumerator steps)
    {
        /// <summary>
        /// The step now running is on top, and those below wait for it to end.
        /// </summary>
        private readonly Stack<IEnumerator> ProcessStack = new([steps]);

        public SimpleRoutineAwaiter<T> Awaiter { get; } = new();

        public IEnumerator Run()
        {
            // C# allows no yield return inside a try block with a catch, so the stepping and its
            // error handling are in Advance.
            while (Advance())
                yield return ProcessStack.Peek().Current;
        }

        /// <returns>Whether there is something to wait for.</returns>
        private bool Advance()
        {
            try
            {
                while (true)
                {
                    var top = ProcessStack.Peek();
                    if (top.MoveNext())
                    {
                        // A nested sequence starts within the same call; anything else, null
                        // included, is yielded to the outer routine to wait for. When an inner one
                        // ends, the one below goes on at once, without losing a frame.
                        if (top.Current is not IEnumerator inner)
                            return true;
                        ProcessStack.Push(inner);
                        continue;
                    }
                    ProcessStack.Pop();
                    if (ProcessStack.Count > 0)
                        continue;
                    // A C# iterator keeps its last yielded value in Current after it ends, and
                    // that is the result; it is null if nothing was yielded.
                    Awaiter.Complete((T)top.Current!, null);
                    return false;
                }
            }
            catch (Exception e)
            {
                // A stack lists its top first, so Reverse puts the outermost sequence at the
                // start. Awaiting code catches an InvalidOperationException with this trail as its
                // message and the real failure as its InnerException.
                string trace = string.Join(" -> ", ProcessStack.Reverse().Select(static routine => routine.GetType().Name));
                Awaiter.Complete(default!, new InvalidOperationException(trace, e));
                return false;
            }
        }
    }
}
