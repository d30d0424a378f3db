/*
 * Lists the nodes among which PropertyPath.FindNode looks for an id.
 */
namespace Halvane;

public interface IPropertyGraph
{
    void CollectPropertyNodes(List<PropertyNode> nodes);
}
