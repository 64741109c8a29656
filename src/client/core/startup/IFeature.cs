namespace Snoutkin.Client;

/// <summary>The client half of a feature. Every class with this interface is found and asked by itself.</summary>
public interface IFeature
{
    void Register(Features on);
}
