namespace Zarnock.Game.Flow;

/// <summary>A panel that comes before a level is played and tells what is special about it. Its default button goes on.</summary>
public interface ILevelPresentation;
