using Zarnock.Engine.Composition;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Keeps a lesson behind that of the weekly tournament, if the player is to get that one.</summary>
public sealed class WeeklyTournamentTutorialShowed : TutorialCondition
{
    [Inject] readonly WeeklyTournamentModel m_model = null!;
    [Inject] readonly WeeklyTournamentProvider m_provider = null!;

    public override bool IsConditionHandled => !m_provider.IsTournamentActive || !m_provider.IsTournamentAvailable || m_model.IsTutorialCompleted;
}
