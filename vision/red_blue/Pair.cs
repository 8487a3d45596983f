namespace Whale.Vision.RedBlue;

/// <summary>Two pictures, one for each eye, which the child sees as one while they lie close enough to each other.</summary>
static class Pair
{
    /// <summary>Puts the same picture for both eyes at one place.</summary>
    public static (Picture Red, Picture Blue) Of(Art art, float height, Entity holder) =>
        (holder.Put(Picture(art, height).SeenBy(Eye.Right)), holder.Put(Picture(art, height).SeenBy(Eye.Left)));

    /// <summary>Moves the red one so far to the right and the blue one as far to the left.</summary>
    public static void Part(Entity? red, Entity? blue, float distance)
    {
        if (red) red.At(distance, 0);
        if (blue) blue.At(-distance, 0);
    }
}
