/*
 * The routine that waits drives this request: MoveNext counts its calls, then hands the address,
 * the form and itself to GuideServerNew.
 */
namespace Snoutkin.Client;

/// <summary>A request of the novice guide, which the game answers itself after a moment.</summary>
public sealed class HTTPGuideOperation(string gameUrl, WebForm wwwForm, float timeout, bool processErrorCodeByDefault)
    : HTTPOperation(gameUrl, wwwForm, timeout, processErrorCodeByDefault)
{
    private const int FramesToWait = 11;

    private int _guideWaitedFrameCount;

    protected override string logTag => "HTTPGuideOperation";

    /// <summary>
    /// Runs from the base constructor, after the form is set; without a base call nothing is
    /// posted.
    /// </summary>
    protected override void SendRequest()
    {
        if (Debug.enabled)
            Debug.Log($"{logTag} send request, url={Url}{Form.Describe()}");
    }

    public override bool MoveNext()
    {
        if (_isDone)
            return false;
        // Counts 0 to 10 wait, so the twelfth call answers.
        if (_guideWaitedFrameCount++ < FramesToWait)
            return true;
        _isDone = true;
        GuideServerNew.Instance.Respond(GameUrl, Form, this);
        return false;
    }
}
