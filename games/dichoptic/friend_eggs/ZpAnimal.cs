namespace Whale.Dichoptic.FriendEggs;

/// <summary>The animal that is looking for its egg. It glances at one egg after another.</summary>
public sealed class ZpAnimal : Component
{
    /// <summary>Distance by which the animal leans towards the egg at which it looks.</summary>
    const float LeanDistance = 0.5f;

    /// <summary>Seconds for which the animal looks at an egg.</summary>
    const float GlanceSeconds = 1.4f;

    /// <summary>Picture of the animal, which faces left unless it is mirrored.</summary>
    public Picture picture;

    /// <summary>Positions of the four eggs.</summary>
    public required Vector2[] eggPositions;

    protected override void OnEnable() => Run(LookAround());

    IEnumerator<Wait> LookAround()
    {
        while (true)
        {
            foreach (var eggPosition in eggPositions)
            {
                picture.IsMirrored = eggPosition.X > 0;
                var direction = Vector2.Normalize(eggPosition - Node.Position2D);
                picture.MoveToLocal(direction * LeanDistance, 0.4f).Ease(Ease.InOut);
                picture.ScaleTo(new Vector3(1, 0.9f, 1), 0.1f).PingPong().Repeat(3);
                yield return Wait.Seconds(GlanceSeconds);
            }
        }
    }

    public void SetAnimal(Art animal)
    {
        picture.Art = animal;
        Node.PunchScale();
    }

    /// <summary>Lets the animal jump for joy when the child has found its egg.</summary>
    public void PlayHighlightAnimation() => Node.MoveBy(new(0, 0.6f), 0.15f).PingPong().Repeat(2);
}
