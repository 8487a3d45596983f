namespace Whale.Vision.Following;

/// <summary>Moves a position along a closed path.</summary>
static class Route
{
    /// <summary>Returns the position that lies this distance further along the path.</summary>
    /// <param name="corners">Corners of the path. After the last corner, the path returns to the first one.</param>
    /// <param name="nextCorner">Index of the corner to which the position moves. It changes when a corner is reached.</param>
    public static Vector2 MovedAlong(this Vector2 position, Vector2[] corners, ref int nextCorner, float distance)
    {
        // If all corners are in the same position, the loop would never end without this count.
        var cornersWithoutMoving = 0;
        while (cornersWithoutMoving < corners.Length)
        {
            var corner = corners[nextCorner];
            var cornerDistance = Vector2.Distance(position, corner);
            if (cornerDistance > distance) return Vector2.Lerp(position, corner, distance / cornerDistance);

            cornersWithoutMoving++;
            if (cornerDistance > 0) cornersWithoutMoving = 0;
            distance -= cornerDistance;
            position = corner;
            nextCorner = (nextCorner + 1) % corners.Length;
        }
        return position;
    }
}
