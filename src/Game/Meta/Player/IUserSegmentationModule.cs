/*
 * Declares the module for player groups, with an implementation whose Initialize has an empty
 * body.
 */
using Zarnock.Engine;

namespace Zarnock.Game.Meta;

/// <summary>Puts players into groups.</summary>
[Unfinished("the groups")]
public interface IUserSegmentationModule
{
    void Initialize();
}

[Unfinished("nobody is in any group")]
public sealed class UserSegmentationModule : IUserSegmentationModule
{
    public void Initialize() { }
}
