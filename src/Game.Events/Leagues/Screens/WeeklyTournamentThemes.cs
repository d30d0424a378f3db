using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events.Leagues;

static class WeeklyTournamentThemes
{
    /// <summary>Says of losses on the grounds of the leagues what the kit's coral says on a card.</summary>
    public static readonly Color LossInk = Color.Hex("A33226");

    public static Node InLeague(this Node node, string visualId)
    {
        node.Add(new WeeklyTournamentGraphicSource(visualId));
        return node;
    }

    public static Node Themed(this Node root, out WeeklyTournamentThemeApplier applier)
    {
        root.Add(applier = new());
        return root;
    }

    public static Sprite? GetLeagueIcon(this WeeklyTournamentProvider provider, int leagueIndex) =>
        provider.GetGraphicsConfig(WeeklyTournamentResourcesConfig.Icon, leagueIndex) is { } visual ? Resources.Load<Sprite>(visual.SourceSprite) : null;
}
