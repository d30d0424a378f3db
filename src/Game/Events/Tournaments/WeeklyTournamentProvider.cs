/*
 * Answers no to each question about the weekly tournament and its tutorial, and declares the
 * signal that carries whether a combo is active.
 */
using Zarnock.Engine;

namespace Zarnock.Game.Events;

[Unfinished("there is no weekly tournament yet")]
public sealed class WeeklyTournamentProvider
{
    public bool IsTournamentActive => false;
    public bool IsTournamentAvailable => false;
}

[Unfinished("there is no weekly tournament yet")]
public sealed class WeeklyTournamentModel
{
    public bool IsTutorialCompleted => false;
}

/// <summary>A combo begins or ends.</summary>
public sealed record ComboActiveStatusChangedSignal(bool IsActive);
