/*
 * Adds to Component only ClearDict, which has an empty body, so calling it changes nothing.
 */
namespace Snoutkin.Client;

public sealed class KeepStateOnEnable : Component
{
    public static void ClearDict() { }
}
