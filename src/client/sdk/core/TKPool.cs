namespace Snoutkin.Client;

public interface IFactory<out T>
{
    T Create();
}

/// <summary>Makes objects that are all built with the same arguments.</summary>
public sealed class ConstructorFactory<T> : IFactory<T>
{
    private object?[] _paramArr = [];

    public ConstructorFactory<T> WithArgs(params object?[] args)
    {
        _paramArr = args;
        return this;
    }

    public T Create() => (T)Activator.CreateInstance(typeof(T), _paramArr)!;
}

public interface ITKPool<T> where T : class
{
    /// <param name="processor">Prepares what comes back; false refuses it.</param>
    ITKPool<T> SetOnRecycleProcessor(Func<T, bool> processor);
    T? Retrive();
    void Recycle(T? obj);
}

/// <summary>Keeps some objects for the next use. Safe from any thread.</summary>
public sealed class TKPool<T> : ITKPool<T> where T : class
{
    private readonly Queue<T> Pool = new();
    private readonly IFactory<T> factory;
    private readonly int maxLength;
    private Func<T, bool>? onRecycleProcessor;

    public TKPool(IFactory<T> factory, int initLength, int maxLength)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(initLength);
        ArgumentOutOfRangeException.ThrowIfLessThan(maxLength, Math.Max(1, initLength));
        (this.factory, this.maxLength) = (factory, maxLength);
        for (int i = 0; i < initLength; i++)
            Pool.Enqueue(factory.Create());
    }

    public ITKPool<T> SetOnRecycleProcessor(Func<T, bool> processor)
    {
        onRecycleProcessor = processor;
        return this;
    }

    public T Retrive()
    {
        lock (Pool)
            if (Pool.TryDequeue(out var idle))
                return idle;
        return factory.Create();
    }

    public void Recycle(T? obj)
    {
        if (obj == null)
            return;
        lock (Pool)
            if (Pool.Count < maxLength && onRecycleProcessor?.Invoke(obj) != false)
                Pool.Enqueue(obj);
    }
}
