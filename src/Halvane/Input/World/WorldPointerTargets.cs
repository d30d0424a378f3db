/*
 * Keeps the targets in one shared list in order of registration; a target stays there, even while
 * hidden, until it is unregistered.
 */
namespace Halvane;

/// <summary>Everything that a <see cref="WorldPointerRaycaster"/> looks at.</summary>
public static class WorldPointerTargets
{
    static readonly List<IWorldPointerTarget> active = [];

    public static IReadOnlyList<IWorldPointerTarget> Active => active;

    public static void Register(IWorldPointerTarget? target)
    {
        // Registering twice leaves one entry, so one removal is enough.
        if (target is not null && !active.Contains(target)) active.Add(target);
    }

    public static void Unregister(IWorldPointerTarget? target)
    {
        if (target is not null) active.Remove(target);
    }
}
