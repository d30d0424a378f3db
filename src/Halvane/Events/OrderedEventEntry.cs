/*
 * Pairs a callback with the two keys by which OrderedEventStorage sorts it.
 */
namespace Halvane;

readonly record struct OrderedEventEntry<TDelegate>(TDelegate Callback, int Order, int Rank) where TDelegate : Delegate;
