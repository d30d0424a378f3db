/*
 * Answers yes or no for one range, passed by read-only reference.
 */
namespace Halvane;

public delegate bool ModifierRangePredicate(in ModifierRange range);
