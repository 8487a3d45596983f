using System.Numerics;

namespace Whale.Engine;

/// <summary>The way that a thing came over the ground in the last moments, as a flat band that fades away.</summary>
public sealed class Ribbon : Drawable
{
    readonly List<(Vector3 Place, double Time)> way = [];
    Crossing[] band = [];

    public float Width { get; set; } = 0.8f;
    public float Seconds { get; set; } = 0.5f;

    /// <summary>Forgets the way, for a thing that jumps to another place.</summary>
    public void Clear() => way.Clear();

    protected internal override void OnLateUpdate()
    {
        while (way.Count > 0 && way[0].Time < Time.Now - Seconds) way.RemoveAt(0);
        if (way.Count == 0 || Vector3.Distance(way[^1].Place, Node.Position) > Width / 3) way.Add((Node.Position, Time.Now));
    }

    protected internal override void Draw(Painter painter)
    {
        if (band.Length <= way.Count) band = new Crossing[way.Count * 2 + 1];
        var toNode = Node.FromWorld;
        var ahead = Node.Position;
        for (var i = 0; i <= way.Count; i++)
        {
            var (place, time) = i == 0 ? (ahead, Time.Now) : way[^i];
            var forward = (i == 0 ? place : ahead) - (i < way.Count ? way[^(i + 1)].Place : place);
            var right = Vector3.Cross(Vector3.UnitY, forward);
            if (right != default) right *= Width / 2 / right.Length();
            var color = Color.White.WithAlpha(MathF.Max(0, 1 - (float)(Time.Now - time) / Seconds));
            band[i] = new(Vector3.Transform(place - right, toNode), Vector3.Transform(place + right, toNode), color);
            ahead = place;
        }
        painter.Draw(band.AsSpan(0, way.Count + 1));
    }
}
