namespace Snoutkin.Client;

public interface IFactory<out T>
{
    T Create();
}

/// <summary>Makes objects that are all built with the same arguments.</summary>
public sealed class ConstructorFactory<T>(Type t) : IFactory<T>
{
    private object?[] _paramArr = [];

    public ConstructorFactory() : this(typeof(T)) { }

    public ConstructorFactory<T> WithArgs(params object?[] args)
    {
        _paramArr = args;
        return this;
    }

    public T Create() => (T)Activator.CreateInstance(t, _paramArr)!;
}

public interface ITKPool<T> where T : class
{
    /// <param name="processor">Prepares what comes back; false refuses it.</param>
    ITKPool<T> SetOnRecycleProcessor(Func<T, bool> processor);

    /// <param name="processor">Prepares what goes out; false refuses it, and a new one goes in its place.</param>
    ITKPool<T> SetOnRetriveProcessor(Func<T, bool> processor);

    /// <returns>Nothing when a new one is refused too.</returns>
    T? Retrive();
    void Recycle(T? obj);
}

/// <summary>Keeps some objects for the next use. Safe from any thread.</summary>
public sealed class TKPool<T> : ITKPool<T> where T : class
{
    private readonly Queue<T> Pool = new();
    private readonly IFactory<T> factory;
    private readonly int maxLength;
    private Func<T, bool>? onRecycleProcessor, onRetriveProcessor;

    public TKPool(IFactory<T> factory, int initLength, int maxLength)
    {
        if (initLength < 0)
            throw new ArgumentException("Invalid init length", nameof(initLength));
        if (maxLength < Math.Max(1, initLength))
            throw new ArgumentException("Invalid max length", nameof(maxLength));
        (this.factory, this.maxLength) = (factory, maxLength);
        for (int i = 0; i < initLength; i++)
            Pool.Enqueue(factory.Create());
    }

    public ITKPool<T> SetOnRecycleProcessor(Func<T, bool> processor)
    {
        onRecycleProcessor = processor;
        return this;
    }

    public ITKPool<T> SetOnRetriveProcessor(Func<T, bool> processor)
    {
        onRetriveProcessor = processor;
        return this;
    }

    public T? Retrive()
    {
        T? idle;
        lock (Pool)
            Pool.TryDequeue(out idle);
        return Prepare(idle) ?? Prepare(factory.Create());
    }

    private T? Prepare(T? obj) => obj == null || onRetriveProcessor?.Invoke(obj) == false ? null : obj;

    public void Recycle(T? obj)
    {
        if (obj == null)
            return;
        lock (Pool)
            if (Pool.Count < maxLength && onRecycleProcessor?.Invoke(obj) != false)
                Pool.Enqueue(obj);
    }
}
