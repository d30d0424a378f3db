using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Flow;

/// <summary>A number on the screen to which rewards can fly.</summary>
public interface ICounter
{
    string CounterId { get; }

    /// <summary>Where they land.</summary>
    Node CounterTransform { get; }

    /// <summary>When one thing has several counters, the one with the lowest priority is meant.</summary>
    int CounterPriority { get; }

    float GetCounterValue();

    /// <summary>Keeps showing what it shows now, whatever the player gets meanwhile.</summary>
    void FreezeView(bool isFrozen);

    void SetCounterValue(float value);

    /// <summary>Shows a number without anybody having it.</summary>
    void SetViewValue(float value);
}
