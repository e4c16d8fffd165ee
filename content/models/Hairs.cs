/*
 * Builds one hair model as a single clay sculpture fitted to the head of the figure rig. Make lays
 * a cap over the skull, hollows it out for the face, adds the locks chosen by style and woman,
 * then turns the clay into a painted surface. Ribbons are solid shapes joined on afterwards, and
 * the result goes into a draft bound to the same rig that gave the head bone's index.
 */
using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>Hair, in locks of clay around the head.</summary>
public static class Hairs
{
    public static ModelDraft Make(int style, bool woman, uint color)
    {
        int head = Figures.Rig["Head"];
        Vector3 p = Figures.HeadPoint;
        Vector3 paint = Paints.Rgb(color);
        var hair = new Sculpture { Blend = 0.03f }.On(head)
            .Ellipsoid(p + new Vector3(0, 0.055f, -0.035f), new(0.258f, 0.235f, 0.245f));
        // The hollow sits 0.2 ahead of and 0.075 below the head point, so +Z is the side of the
        // face.
        hair.Carve(face => face.Ellipsoid(p + new Vector3(0, -0.075f, 0.2f), new(0.2f, 0.17f, 0.2f)));
        hair.Blend = 0.035f;
        // Style 1 is matched first; any other number falls to the knot or the tails, depending on
        // woman.
        switch (style, woman)
        {
            // Tips are shifted 0.035 towards +X while roots are not, which gives the windblown
            // lean: i = -2 ends at x -0.135, i = 2 at 0.205.
            case (1, false):
                // Short and windblown.
                for (int i = -2; i <= 2; i++)
                    hair.Limb(p + new Vector3(i * 0.075f, 0.17f, 0.13f),
                        p + new Vector3(i * 0.085f + 0.035f, 0.07f - MathF.Abs(i) * 0.012f, 0.235f - MathF.Abs(i) * 0.022f),
                        0.06f, 0.018f);
                for (int i = 0; i < 4; i++)
                    hair.Limb(p + new Vector3(-0.1f + i * 0.07f, 0.2f, -0.06f),
                        p + new Vector3(-0.13f + i * 0.1f, 0.325f - i % 2 * 0.03f, -0.13f), 0.075f, 0.015f);
                break;
            case (1, true):
                // A bob with a fringe.
                for (int i = -2; i <= 2; i++)
                    hair.Limb(p + new Vector3(i * 0.07f, 0.18f, 0.13f),
                        p + new Vector3(i * 0.085f, 0.055f, 0.235f - i * i * 0.012f), 0.06f, 0.026f);
                // Only x is multiplied by side, so one description serves left and right.
                hair.Twice((s, side) => s
                    .Limb(p + new Vector3(0.225f * side, 0.05f, 0.02f), p + new Vector3(0.225f * side, -0.17f, 0.05f),
                        0.065f, 0.05f)
                    .Limb(p + new Vector3(0.13f * side, 0, -0.18f), p + new Vector3(0.14f * side, -0.19f, -0.13f),
                        0.10f, 0.07f));
                break;
            case (_, false):
                // Tied in a knot.
                hair.Ellipsoid(p + new Vector3(0, 0.25f, -0.16f), new(0.085f, 0.08f, 0.085f)).Twice((s, side) => s
                    .Limb(p + new Vector3(0.04f * side, 0.2f, 0.14f), p + new Vector3(0.20f * side, 0.0f, 0.155f),
                        0.055f, 0.022f));
                break;
            default:
                // Two long tails.
                for (int i = -1; i <= 1; i++)
                    hair.Limb(p + new Vector3(i * 0.06f, 0.19f, 0.13f), p + new Vector3(i * 0.12f, 0.05f, 0.235f - i * i * 0.02f),
                        0.07f, 0.024f);
                hair.Twice((s, side) => s.Ellipsoid(p + new Vector3(0.27f * side, 0.12f, -0.08f), new(0.07f, 0.07f, 0.07f))
                    .Limb(p + new Vector3(0.29f * side, 0.1f, -0.09f), p + new Vector3(0.33f * side, -0.24f, -0.05f),
                        0.085f, 0.03f));
                break;
        }
        // Darkens towards the bottom: the factor is 0.86 from 0.15 below the head point downwards
        // and 1.06 from 0.25 above it upwards.
        Surface locks = hair.Build(0.028f, 1000, paint)
            .Paint((at, normal, own) => own * (0.86f + 0.2f * Math.Clamp((at.Y - p.Y + 0.15f) / 0.4f, 0, 1)));
        // Added after Paint, so the ribbons keep their plain colour, and given the bone by hand
        // because they don't come from the sculpture.
        if (style == 2)
        {
            Vector3 ribbon = Paints.Rgb(0xE8574F);
            if (woman)
            {
                foreach (float side in (ReadOnlySpan<float>)[1, -1])
                    locks.Add(Solids.Ellipsoid(p + new Vector3(0.262f * side, 0.12f, -0.075f), new(0.035f, 0.085f, 0.085f),
                        ribbon, 8, 5), bone: head);
            }
            else
            {
                locks.Add(Solids.Ellipsoid(p + new Vector3(0, 0.205f, -0.14f), new(0.07f, 0.022f, 0.07f), ribbon, 8, 5),
                    bone: head);
            }
        }
        return new ModelDraft().On(Figures.Rig).Add("Hair", locks);
    }
}
