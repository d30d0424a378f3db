using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.Solitaire;

public static class SolitaireConstants
{
    /// <summary>The tag of a level that is played with cards. Its parameter is the deck.</summary>
    public const string CardsTag = LevelTags.Cards;

    /// <summary>The lesson on the first board with cards.</summary>
    public const string LessonId = LevelLessons.Cards;

    /// <summary>What reports call the lessons of the event.</summary>
    public const string TutorialDetails = "SolitaireEvent";
}
