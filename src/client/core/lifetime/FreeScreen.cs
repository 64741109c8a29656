using System.Collections;

namespace Snoutkin.Client;

public static class FreeScreen
{
    /// <summary>Shows something as soon as the screen is free; the next one comes when this has ended, however it ends.</summary>
    /// <param name="overPopups">May begin while a popup is open.</param>
    public static void WhenFree(int priority, Func<bool>? predicate, Func<IEnumerator?> show, bool overPopups = false)
    {
        GameTask task = null!;
        task = new GameTask(() => CoroutineProxy.Start(Show()), priority, predicate) { enableOnPopupActive = overPopups };
        task.Invoke();

        IEnumerator Show()
        {
            try
            {
                yield return show();
            }
            finally
            {
                task.Complete();
            }
        }
    }
}
