/*
 * Takes the argument by reference beside the member, so a callback needn't capture it.
 */
namespace Halvane;

public delegate void RosterAction<in T, TArgument>(T member, in TArgument argument);
