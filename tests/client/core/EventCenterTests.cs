/*
 * Pins down how the static EventCenter delivers events: who hears one, in what order, and what
 * happens when listeners edit the list, fail or post in a circle. Listeners made by Hears write
 * their name into _heard; Post empties that list, invokes one event and returns the names in call
 * order. The expected strings therefore show a whole delivery, nested ones included, because
 * listeners of both events write into the same list.
 */
namespace Snoutkin.Client.Tests;

public sealed class EventCenterTests : ClientTest
{
    private const string A = "A", B = "B";
    private readonly List<string> _heard = [];

    /// <summary>
    /// Each call builds a new delegate with its own captured name, so a test that wants to remove a
    /// listener has to keep the returned one in a variable.
    /// </summary>
    private Action<object?> Hears(string name) => _ => _heard.Add(name);

    private string Post(string type = A)
    {
        _heard.Clear();
        EventCenter.Invoke(type);
        return string.Join(" ", _heard);
    }

    [Fact]
    public void AListenerIsCalledOnceAndInOrder()
    {
        var first = Hears("first");
        EventCenter.AddListener(A, first);
        EventCenter.AddListener(A, Hears("second"));
        // Adding the same delegate again neither doubles it nor moves it behind "second", and a
        // single RemoveListener is enough to end it.
        EventCenter.AddListener(A, first);
        Assert.Equal("first second", Post());
        EventCenter.RemoveListener(A, first);
        Assert.Equal("second", Post());
        Assert.Equal("", Post(B));
    }

    [Fact]
    public void ChangesDuringADeliveryCountFromTheNextOne()
    {
        var late = Hears("late");
        var victim = Hears("victim");
        Action<object?> changes = null!;
        changes = _ =>
        {
            EventCenter.AddListener(A, late);
            EventCenter.RemoveListener(A, victim);
            EventCenter.AddListener(B, late);
            EventCenter.Invoke(B);
            EventCenter.RemoveListener(A, changes);
        };
        EventCenter.AddListener(A, changes);
        EventCenter.AddListener(A, victim);
        // Delivery of A works on the list as it was at the start: "late" is heard here only
        // through the nested B, and "victim" is still called although it was removed before its
        // turn.
        Assert.Equal("late victim", Post());
        Assert.Equal("late", Post());
        EventCenter.RemoveListener(A, late);
        Assert.Equal("", Post());
    }

    [Fact]
    public void TheLastWishOfADeliveryWins()
    {
        var moody = Hears("moody");
        bool addLast = true;
        EventCenter.AddListener(A, _ =>
        {
            if (addLast)
            {
                EventCenter.RemoveListener(A, moody);
                EventCenter.AddListener(A, moody);
            }
            else
            {
                EventCenter.AddListener(A, moody);
                EventCenter.RemoveListener(A, moody);
            }
        });
        EventCenter.AddListener(A, moody);
        Post();
        addLast = false;
        // "moody" is heard because remove-then-add in the unchecked delivery before kept it. This
        // delivery ends with add-then-remove, which shows in the next one.
        Assert.Equal("moody", Post());
        Assert.Equal("", Post());
    }

    [Fact]
    public void AFailureStopsNobodyElseAndACircleIsRefused()
    {
        EventCenter.AddListener(A, _ => EventCenter.Invoke(B));
        EventCenter.AddListener(B, _ => EventCenter.Invoke(A));
        EventCenter.AddListener(B, Hears("after"));
        // A posts B, whose first listener posts A while A is still being delivered. That inner
        // call is refused and logged as a failure of B's listener, yet "after" still gets its
        // turn.
        Assert.Equal("after", Post());
        Assert.Contains(Failures, e => e.Contains("exception raise on invoke event:B"));
        Assert.Contains(Failures, e => e.Contains("cyclic invocation of an event will lead to an application anr: A"));
        Assert.Equal("after", Post(B));
    }

    [Fact]
    public void OnlyLastingListenersOutliveRemoveAll()
    {
        var lasting = Hears("lasting");
        EventCenter.AddLastingListener(A, lasting);
        EventCenter.AddListener(A, Hears("session"));
        EventCenter.RemoveAll();
        Assert.Equal("lasting", Post());
        // RemoveAll spares a lasting listener, but naming it in RemoveListener ends it like an
        // ordinary one.
        EventCenter.RemoveListener(A, lasting);
        EventCenter.RemoveAll();
        Assert.Equal(0, EventCenter.ListenerCount);
    }
}
