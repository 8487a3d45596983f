namespace Whale.Dichoptic.Wolves;

/// <summary>Shows authors the area in which sheep may stand, with a cross in its middle.</summary>
public sealed class yqzdlGameAreaVisualizer : Component, IOutlined
{
    static readonly Color areaColor = new(0, 1, 0);

    public Color OutlineColor => areaColor;

    public IEnumerable<Vector3[]> Outlines
    {
        get
        {
            var area = BoardArea.Bounds;
            yield return
            [
                new(area.Min, 0),
                new(area.Max.X, area.Min.Y, 0),
                new(area.Max, 0),
                new(area.Min.X, area.Max.Y, 0),
                new(area.Min, 0),
            ];

            var middle = new Vector3(area.Center, 0);
            var armLength = area.Size.X * 0.05f;
            yield return [middle - Vector3.UnitX * armLength, middle + Vector3.UnitX * armLength];
            yield return [middle - Vector3.UnitY * armLength, middle + Vector3.UnitY * armLength];
        }
    }
}
