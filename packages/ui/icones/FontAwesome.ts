import solido from '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts/FontAwesome6_Solid.ttf';
import nomes from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/FontAwesome6Free.json';
import createIconSet from '@expo/vector-icons/createIconSet';

/** Only the filled icons: the library's own set would add the font files of its other styles. */
export const FontAwesome = createIconSet(nomes, 'FontAwesome6Free-Solid', solido);
