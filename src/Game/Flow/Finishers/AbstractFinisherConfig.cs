using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Flow;

/// <summary>One kind of finisher.</summary>
public abstract class AbstractFinisherConfig
{
    /// <summary>Of those that can be shown, the one with the highest priority is.</summary>
    public int Priority { get; init; }

    public abstract bool CanShowFinisher();

    /// <summary>Null when that fails.</summary>
    public abstract AbstractFinisherWidget? CreateFinisher(Node parent);
}
