/*
 * Slides a gradient, clear at both edges and brightest in the middle, across the box around it.
 * The outer view reports its width at layout, and one repeating value from 0 to 1 is turned into a
 * shift in pixels.
 */
import { useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import { useCiclo } from './useCiclo';

const VARREDURA = { duracao: 1000, ritmo: Easing.bezier(0.4, 0, 0.2, 1) };

/** A light that sweeps over a placeholder once a second. The phone animates it without running JavaScript. */
export function Brilho() {
  const [largura, definirLargura] = useState(0);
  // Until the first layout the width is 0, so the light stands still. At a width of 320 it runs
  // from -320 to 320 and is out of the box at both ends.
  const translateX = useCiclo(VARREDURA).interpolate({
    inputRange: [0, 1],
    outputRange: [-largura, largura],
  });
  return (
    <View
      style={StyleSheet.absoluteFill}
      onLayout={({ nativeEvent }) => definirLargura(nativeEvent.layout.width)}
    >
      <Animated.View style={[StyleSheet.absoluteFill, { transform: [{ translateX }] }]}>
        <Svg width="100%" height="100%">
          <Defs>
            <LinearGradient id="luz">
              <Stop offset="0" stopColor="#F4F4F4" stopOpacity="0" />
              <Stop offset="0.5" stopColor="#FFFFFF" stopOpacity="0.54" />
              <Stop offset="1" stopColor="#F4F4F4" stopOpacity="0" />
            </LinearGradient>
          </Defs>
          <Rect width="100%" height="100%" fill="url(#luz)" />
        </Svg>
      </Animated.View>
    </View>
  );
}
