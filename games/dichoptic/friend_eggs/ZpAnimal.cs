namespace Whale.Dichoptic.FriendEggs;

/// <summary>The animal that looks for its egg. It turns to one egg after another, again and again.</summary>
public sealed class ZpAnimal : Component
{
    /// <summary>Distance by which the animal leans towards an egg.</summary>
    const float Reach = 0.5f;

    /// <summary>Seconds for which the animal looks at each egg.</summary>
    const float Glance = 1.4f;

    /// <summary>Picture of the animal, which faces left unless it is mirrored.</summary>
    public Picture look;

    public Vector2[] eggPositions = [];

    protected override void OnStart() => Run(LookAround());

    public void SetAnimal(Art animal)
    {
        look.Art = animal;
        Node.Pop();
    }

    public void PlayHighlightAnimation() => Node.MoveBy(new(0, 0.6f), 0.15f).PingPong().Repeat(2);

    IEnumerator<Wait> LookAround()
    {
        while (true)
        {
            foreach (var position in eggPositions)
            {
                look.IsMirrored = position.X > 0;
                look.MoveTo(Vector2.Normalize(position - Node.Position2D) * Reach, 0.4f).Ease(Ease.InOut);
                look.ScaleTo(new Vector3(1, 0.9f, 1), 0.1f).PingPong().Repeat(3);
                yield return Wait.Seconds(Glance);
            }
        }
    }
}
