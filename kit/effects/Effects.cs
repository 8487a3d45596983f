namespace Whale.Kit;

/// <summary>Short things to see that answer the player. They lie over everything and go by themselves, also while the game stands still.</summary>
public static class Effects
{
    const string Saying = "Saying";

    /// <summary>Points by which a text of <see cref="Say"/> rises.</summary>
    const float Rise = 160;

    /// <summary>Points between such a text and the edge of the screen.</summary>
    const float Margin = 50;

    /// <summary>
    /// Lets a short text rise from a thing, such as "+10", and stay for as long as it takes to read. It is gone when a panel opens.
    /// What this returns is there for as long as the text.
    /// </summary>
    public static Node Say(this Entity entity, string text, Color? color = null)
    {
        var node = Over(entity, out var eye).Named(Saying);
        var label = node.Put(Banner(text, color));
        (label.FontSize, label.Eye) = (84, eye);
        var room = Screen.Size / 2 - label.Size / 2 - new Vector2(Margin);
        node.LocalPosition2D = Vector2.Clamp(node.LocalPosition2D, -room, room - new Vector2(0, Rise));
        node.Zoom = 0.3f;
        node.ScaleTo(1, 0.25f).Ease(Ease.OutBack).InRealTime();
        node.MoveBy(new(0, Rise), 1).InRealTime();
        node.FadeTo(0, 0.35f).Delay(SecondsToRead(text)).InRealTime().Then(node.Destroy);
        return node;
    }

    /// <summary>Numbers and signs are seen at a glance.</summary>
    internal static float SecondsToRead(string text) => MathF.Max(0.65f, 0.3f * text.Count(char.IsLetter));

    internal static void Hush(World world)
    {
        foreach (var effect in Widgets.Sky(world).Children)
            if (effect.Name == Saying) effect.Destroy();
    }

    /// <summary>Scatters stars from a thing, or what the look says.</summary>
    public static void Burst(this Entity entity, Color? color = null, BurstLook? look = null)
    {
        var node = Over(entity, out var eye);
        node.Add(new Burst { Look = look ?? BurstLook.Stars, Color = color, Size = new(460), Eye = eye, IsShortLived = true, IsInRealTime = true });
    }

    /// <summary>Yes, this one: it grows for a moment, with stars and a tick.</summary>
    /// <param name="sound">Such as the next step of a <see cref="Sounds.Combo"/>.</param>
    public static void Accept(this Entity entity, SoundClip? sound = null)
    {
        entity.Pop();
        entity.Burst();
        Judge(entity.ToNode(), isYes: true, sound ?? Sounds.Right);
    }

    /// <summary>Not this one: it shakes its head under a cross. Nothing of it looks like a reward.</summary>
    public static void Refuse(this Entity entity, SoundClip? sound = null)
    {
        Judge(entity.ToNode(), isYes: false, sound ?? Sounds.Wrong);
    }

    /// <summary>Shows what the player has missed: it grows once and stays so.</summary>
    public static void Reveal(this Entity entity, float size) => entity.ScaleTo(size, 0.3f).Ease(Ease.OutBack);

    /// <summary>Lets a thing wait, as <see cref="Game.CoolDown"/> does, where there are no rounds.</summary>
    public static void CoolDown(this Entity entity, float seconds) => Cooldown.Begin(entity.ToNode().World, seconds, entity);

    /// <summary>Lets a hand show what is to be done now, as <see cref="Game.Guide"/> does, where there are no rounds.</summary>
    public static void PointOut(this Entity next, bool? isTime = null, Vector2 drag = default, float after = 0)
    {
        var node = next.ToNode();
        var page = Widgets.Sky(node.World);
        var hand = page.GetInChildren<GuideHand>();
        if (!hand || hand.Target != node) hand = GuideHand.At(page, node);
        hand.Point(isTime, drag, after);
    }

    static void Judge(Node node, bool isYes, SoundClip sound)
    {
        Widgets.Sky(node.World).AddChild("Verdict").Add(new Verdict { Target = node, IsYes = isYes });
        node.World.Sound.Play(sound);
    }

    /// <summary>
    /// Who may see what belongs to a thing: what one eye alone sees has nothing for the other one beside it. A mere place belongs to the
    /// thing that holds it.
    /// </summary>
    internal static Eye EyeOf(Node node)
    {
        var eyes = node.GetAll<Drawable>().Select(seen => seen.Eye).Distinct().ToArray();
        if (eyes.Length == 0 && node.Parent) return EyeOf(node.Parent);
        return eyes is [var eye] ? eye : Eye.Both;
    }

    /// <summary>A place over a thing, whether it is in the world or on the interface, and who may see what is there.</summary>
    static Node Over(Entity entity, out Eye eye)
    {
        var node = entity.ToNode();
        eye = EyeOf(node);
        var effect = Widgets.Sky(node.World).AddChild("Effect");
        effect.LocalPosition2D = Canvas.PositionOf(node);
        return effect;
    }
}
